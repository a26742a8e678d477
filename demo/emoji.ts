/** Files of the emoji package, by the picture names that the seed data uses. */
const table = `
red-apple 1f34e green-apple 1f34f pear 1f350 peach 1f351 tangerine 1f34a lemon 1f34b banana 1f34c watermelon 1f349
melon 1f348 grapes 1f347 strawberry 1f353 blueberries 1fad0 cherries 1f352 kiwi-fruit 1f95d mango 1f96d pineapple 1f34d
dried-persimmon 1f34a olive 1fad2
leafy-green 1f96c broccoli 1f966 tomato 1f345 cucumber 1f952 eggplant 1f346 pea-pod 1fadb roasted-sweet-potato 1f360
potato 1f954 garlic 1f9c4 ginger-root 1fada onion 1f9c5 ear-of-corn 1f33d carrot 1f955 mushroom 1f344 brown-mushroom 1f344
bamboo 1f38d hot-pepper 1f336-fe0f
egg 1f95a rooster 1f413 duck 1f986 hatching-chick 1f423 cut-of-meat 1f969 meat-on-bone 1f356 bacon 1f953 hot-dog 1f32d
shrimp 1f990 crab 1f980 fish 1f41f oyster 1f9aa tropical-fish 1f420
cooked-rice 1f35a rice 1f359 sheaf-of-rice 1f33e beans 1fad8 bowl-with-spoon 1f963 steaming-bowl 1f35c spaghetti 1f35d
dumpling 1f95f jar 1fad9 canned-food 1f96b salt 1f9c2 chestnut 1f330 peanuts 1f95c
teacup 1f375 leaf 1f343 teapot 1fad6 hot-beverage 2615 blossom 1f33c cherry-blossom 1f338 sake 1f376 wine-glass 1f377
honey-pot 1f36f honeybee 1f41d cookie 1f36a moon-cake 1f96e dango 1f361 lollipop 1f36d candy 1f36c beverage-box 1f9c3
flat-shoe 1f97f socks 1f9e6 scarf 1f9e3 thread 1f9f5 folding-hand-fan 1faad yarn 1f9f6 basket 1f9fa womans-hat 1f452
amphora 1f3fa wood 1fab5 chair 1fa91 red-paper-lantern 1f3ee red-envelope 1f9e7 wind-chime 1f390
broom 1f9f9 soap 1f9fc sponge 1f9fd roll-of-paper 1f9fb cooking 1f373 kitchen-knife 1f52a chopsticks 1f962
gem-stone 1f48e umbrella 2602-fe0f gloves 1f9e4 bucket 1faa3 pot-of-food 1f372
seedling 1f331 rose 1f339 potted-plant 1fab4 sunflower 1f33b hammer-and-pick 2692-fe0f scissors 2702-fe0f
carpentry-saw 1fa9a ladder 1fa9c tractor 1f69c
house-with-garden 1f3e1 ticket 1f3ab mobile-phone 1f4f1
market 1f6cd-fe0f handshake 1f91d
spiral-calendar 1f5d3-fe0f alarm-clock 23f0 package 1f4e6 coin 1fa99 memo 1f4dd video-camera 1f4f9 clapper-board 1f3ac trophy 1f3c6
red-heart 2764-fe0f megaphone 1f4e3
farmer 1f9d1-200d-1f33e man 1f468 woman 1f469 old-man 1f474 old-woman 1f475 boy 1f466 girl 1f467
man-office 1f468-200d-1f4bb man-mechanic 1f468-200d-1f527 man-cook 1f468-200d-1f373 man-farmer 1f468-200d-1f33e
man-teacher 1f468-200d-1f3eb man-doctor 1f468-200d-2695-fe0f man-fireman 1f468-200d-1f692 man-factory 1f468-200d-1f3ed
woman-office 1f469-200d-1f4bb woman-cook 1f469-200d-1f373 woman-farmer 1f469-200d-1f33e
woman-teacher 1f469-200d-1f3eb woman-doctor 1f469-200d-2695-fe0f woman-singer 1f469-200d-1f3a4`

/**
 * Names and codes alternate in this list. The template starts with a line break, so without `trim`
 * the split would put an empty string first and every name would swap places with its code. A name
 * without a code would shift all the pairs after it in the same way.
 */
const words = table.trim().split(/\s+/)

/**
 * Even positions hold names: `red-apple` at 0 takes `1f34e` at 1 and becomes the entry `red-apple`
 * to `1f34e.webp`. Odd positions return an empty list, which `flatMap` drops, while the double
 * brackets keep each pair whole when one level is flattened. Two names may share a file, as
 * `tangerine` and `dried-persimmon` do; of a name listed twice, the later code would win. `as
 * const` types each pair as a tuple, which the `Map` constructor needs.
 */
export const emoji = new Map(words.flatMap((word, at) => (at % 2 ? [] : [[word, `${words[at + 1]}.webp`] as const])))
