#pragma once
#include <string_view>

// The texts of the stand-in web server. CODE stands for the gift code of the month.
namespace webtexts {

// Shown to new players, before the news of the month.
inline constexpr std::string_view Welcome = R"(
{"title":"欢迎来到龙岛",
 "content":"海的那边，有一座等了你很久的小岛。\n\n把三个一样的东西放在一起，它们就会长成更大的一个。一次放五个，还能多得一个！\n\n灰扑扑的土地会慢慢醒来，龙蛋里也藏着惊喜。\n\n送你一个礼包码，6级起可用：HELLODRAGON",
 "title_en":"Welcome to Dragon Isle",
 "content_en":"Beyond the sea, an island has waited for you.\n\nPut three of a kind together, and they grow into one that is larger. Five make two!\n\nGrey land wakes up bit by bit, and there are surprises in the eggs.\n\nA gift code for you, from level 6 on: HELLODRAGON"},
{"title":"守好你的岛",
 "content":"你的小岛就住在这台电脑里，在主目录的 .local/share/dragon-isle 文件夹中。关掉游戏，把这个文件夹拷到新电脑，小岛就会跟着来。这个文件夹是隐藏的，在文件管理器里按Ctrl+H就能看到。\n\n祝你玩得开心！",
 "title_en":"Keep your island safe",
 "content_en":"Your island lives on this computer, in the folder .local/share/dragon-isle of your home. Close the game and copy this folder to a new computer, and your island comes along. The folder is hidden: press Ctrl+H in your file manager to see it.\n\nHave fun!"},
)";

inline constexpr std::string_view News = R"(
{"title":"本月的礼包码",
 "content":"升到6级，右边就有“活动”。把CODE写在里面的“礼包码”那一页，礼物就会送到你的岛上。每个月都有新的！",
 "title_en":"Gift code of the month",
 "content_en":"From level 6 on, you find Events on the right. Write CODE on its page for gift codes, and a gift comes to your island. Each month has a new one!"}
)";

inline constexpr std::string_view Help = R"({"data":[
{"title":"怎样合成？",
 "content":"把一样的东西并排拖到一起。三个就能合成一个更高级的；五个一起放，会得到两个。斜对角的不算。\n\n第二个要放到第一个旁边的空地上：直接放在它上面，会把它挤到别处去。\n\n合成时，旁边连着的同类也会一起算进去，荒地里的也算：把东西放在荒地外边，挨着它们就行。",
 "title_en":"How do I merge?",
 "content_en":"Drag things of a kind together, side by side, not corner to corner. Three make one of the next level, five make two.\n\nDrop the second on a free tile beside the first. On top of the first, it pushes that one away.\n\nNeighbours of the same kind count too, even on grey land: drop yours just outside it, beside them."},
{"title":"灰色的土地是什么？",
 "content":"那里的土地睡着了。合成花草、树木、果子这些东西，会放出治愈之光，它会飞过去把土地唤醒，上面的东西也就能用了。",
 "title_en":"What is the grey land?",
 "content_en":"That land is asleep. Merging flowers, trees, fruit and the like sets healing light free, which flies there and wakes it, with all that lies on it."},
{"title":"龙有什么用？",
 "content":"龙会飞来飞去，自己去采集，不过岛上要留几块空地。累了就回家睡觉，龙屋越大，醒得越快。\n\n三颗一样的龙蛋能孵出一条龙。把三条一样的龙依次拖到一起，就能合成更强的一条。\n\n龙之力越大，能拨开的云雾就越多。",
 "title_en":"What are dragons for?",
 "content_en":"They fly about and gather things by themselves while a few tiles are free. Tired ones sleep at home: the bigger it is, the sooner they wake.\n\nThree eggs of a kind hatch one dragon. Carry three dragons of a kind to one spot, and they merge into a stronger one.\n\nThe more dragon power you have, the more clouds you can lift."},
{"title":"换了设备，小岛会丢吗？",
 "content":"小岛就住在这台电脑里，在主目录的 .local/share/dragon-isle 文件夹中。只要这个文件夹还在，小岛就不会丢。\n\n换新电脑时，先关掉游戏，再把这个文件夹拷过去。这个文件夹是隐藏的，在文件管理器里按Ctrl+H就能看到。",
 "title_en":"Can I change computers?",
 "content_en":"Your island lives in the folder .local/share/dragon-isle of your home, and is safe while you keep it.\n\nTo take it to a new computer, close the game and copy this folder. It is hidden: press Ctrl+H in your file manager to see it."},
{"title":"哪里有礼包码？",
 "content":"本月的礼包码是CODE。HELLODRAGON和MERGE5每个月都有效，各能用一次。\n\n升到6级，右边就有“活动”。把它们写在里面的“礼包码”那一页，礼物就会送到你的岛上。",
 "title_en":"Is there a gift code?",
 "content_en":"This month it is CODE. HELLODRAGON and MERGE5 work in any month, once each.\n\nFrom level 6 on, you find Events on the right. Write a code on its page for gift codes, and a gift comes to your island."},
{"title":"家里还有人想玩？",
 "content":"点头像，在“设置”里退出登录。标题画面上，蓝色和绿色的按钮各通向一座小岛，都不用密码。\n\n轮到你时，用同样的办法回来。",
 "title_en":"Can two of us play here?",
 "content_en":"Yes! Tap your portrait, and log out in the settings. On the title screen, the blue button and the green one lead to an island each, without a password.\n\nCome back to yours in the same way."},
{"title":"怎样删除我的小岛？",
 "content":"关掉游戏，删掉主目录里的 .local/share/dragon-isle 文件夹。这个文件夹是隐藏的，在文件管理器里按Ctrl+H就能看到。\n\n游戏保存的关于你的一切都在里面。家里其他人的小岛如果也在这里，会一起消失。",
 "title_en":"How do I delete my island?",
 "content_en":"Close the game and delete the folder .local/share/dragon-isle of your home. It is hidden: press Ctrl+H in your file manager to see it.\n\nAll that the game keeps of you is in there. The islands of others who play here go with it."}
]})";

}  // namespace webtexts
