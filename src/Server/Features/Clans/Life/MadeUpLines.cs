namespace Server.Features.Clans;

/// <summary>What made-up players write in a chat; {0} is the name of the player whom they speak to. The Russian ones fit a writer of either sex.</summary>
static class MadeUpLines
{
    public static readonly Line[] Welcomes =
    [
        new("Welcome, {0}!", "Добро пожаловать, {0}!"),
        new("Hi {0}! Ask for energy whenever you run out, that's what we're here for.", "Привет, {0}! Кончится энергия — просите, для того и клан."),
        new("Good to have you, {0}. Take me along on a mission some time.", "Рады знакомству, {0}. Зовите с собой на миссию."),
        new("Hey {0}, make yourself at home.", "{0}, привет, располагайтесь."),
    ];

    public static readonly Line[] Arrivals =
    [
        new("Hi all! Thanks for having me.", "Всем привет! Спасибо, что взяли."),
        new("Hello! Nice flag.", "Привет! Классный флаг."),
        new("Hey. I play most evenings.", "Привет. Я обычно играю по вечерам."),
        new("Finally a clan with a decent name.", "Наконец-то клан с нормальным названием."),
        new("Hi! When is the next cup?", "Привет! Когда следующий кубок?"),
        new("Reporting for duty :)", "К службе приступаю :)"),
    ];

    public static readonly Line[] Greetings =
    [
        new("Hi {0}!", "Привет, {0}!"),
        new("Hey {0}, how are the runs going?", "{0}, привет! Как забеги?"),
        new("Hello there :)", "Привет-привет :)"),
        new("Hey! Just between two rooms here.", "Привет! Я тут между двумя комнатами."),
    ];

    public static readonly Line[] Thanks =
    [
        new("Thanks for the energy, {0}!", "Спасибо за энергию, {0}!"),
        new("{0}, you saved my evening.", "{0}, вы спасли мой вечер."),
        new("Thank you {0}, I owe you one.", "Спасибо, {0}, с меня причитается."),
        new("One more run thanks to {0} :)", "{0}, благодаря вам ещё один забег :)"),
    ];

    public static readonly Line[] SmallTalk =
    [
        new("Died in the last room. Again.", "Смерть в последней комнате. Опять."),
        new("Three chests, three times the same armour. At least I can fuse.", "Три сундука — три одинаковых доспеха. Зато будет что объединить."),
        new("Tip: stand still only when nothing is flying at you.", "Совет: стойте на месте, только когда в вас ничего не летит."),
        new("Don't forget the daily quests, the key is worth it.", "Не забывайте про ежедневные задания, ключ того стоит."),
        new("Ricochet is the best ability and I won't hear otherwise.", "Рикошет — лучшее умение, и не спорьте."),
        new("Sat down to rest with the dawnkeeper and wasn't even hurt. Typical.",
            "Присаживаешься отдохнуть у хранительницы зари — а здоровье и так полное. Как всегда."),
        new("Saving gold for talents. It is going slowly.", "Коплю золото на таланты. Идёт медленно."),
        new("Boss down with a sliver of health left. My hands are shaking.", "Босс повержен на последней капле здоровья. Руки трясутся."),
        new("Does anybody actually take the duskbroker's deal?", "Кто-нибудь вообще соглашается на сделку с торговцем сумерек?"),
        new("My pet does more damage than I do.", "Мой питомец наносит больше урона, чем я."),
        new("One more run and then I'll stop. Really.", "Ещё один забег — и всё. Честно."),
        new("The wheel gave me the smallest prize four times in a row.", "Колесо четыре раза подряд выдало самый маленький приз."),
        new("Upgrade the weapon first. The rest can wait.", "Сначала улучшайте оружие. Остальное подождёт."),
        new("Walls are your friends. Most shots don't get through.", "Стены — ваши друзья. Почти ничего сквозь них не летит."),
        new("The cat sat on my keyboard and did better than me.", "Кот сел на клавиатуру и сыграл лучше меня."),
        new("A whole mission without a scratch, and nobody saw it.", "Целая миссия без царапины, и никто не видел."),
        new("If you are stuck, take one of us along. It helps a lot.", "Если застряли, берите кого-нибудь из наших. Очень помогает."),
        new("Walked into my own doom to pick up one coin.", "Одна монетка на полу — и минус забег."),
        new("Fire or ice? I can never decide.", "Огонь или лёд? Никак не выберу."),
        new("Busy week here, but I'll do my quests.", "Неделя тяжёлая, но задания сделаю."),
        new("Finally fused a better bow!", "Наконец-то лук получше!"),
        new("Kill the shooters first, the rest you can outrun.", "Сначала бейте стрелков, от остальных можно убежать."),
        new("The music of the first chapter is stuck in my head.", "Музыка из первой главы не выходит из головы."),
        new("Stay for a while, there are gifts just for playing.", "Поиграйте подольше: за это тоже дарят подарки."),
        new("I like this clan. Just saying.", "Хороший у нас клан. Просто к слову."),
        new("Was offered three abilities and wanted all three.", "Дали три умения на выбор, а хочется все три."),
        new("Bosses always warn before they strike. I just never listen.", "Боссы всегда предупреждают об ударе. Просто я не слушаю."),
        new("Out of energy, off to do the dishes.", "Энергия кончилась, пойду мыть посуду."),
        new("Old missions are good for gold when a new one is too hard.", "Если новая миссия не даётся, старые хороши для золота."),
        new("Good luck with your runs, everybody.", "Всем удачных забегов."),
        new("Who puts a saw in a forest?", "Кто вообще ставит пилу посреди леса?"),
        new("Kingdrop in a bath. I had to look twice.", "Король Капля в ванне. Глазам не верю."),
        new("I always skip the comics. Why are we looking for a lantern?", "Комиксы пролистываю не глядя. А зачем мы ищем фонарь?"),
        new("The owl explains everything and carries nothing.", "Сова всё объяснит, а вот нести ничего не поможет."),
        new("Named my puffowl Gerald. He doesn't listen to that either.", "Мой совёнок теперь Геннадий. На это имя он тоже не отзывается."),
        new("I need health, and the talents give me anything but health.", "Мне бы здоровья, а таланты дают что угодно, кроме него."),
        new("Two more of the same cloak and I can fuse. Any day now.", "Ещё два таких же плаща — и можно объединять. Со дня на день."),
        new("Bouncy arrows in a narrow room. Try it.", "Прыгучие стрелы в тесной комнате. Попробуйте."),
        new("There is always one flyer left, and it is always behind me.", "Всегда остаётся один летун, и всегда у меня за спиной."),
        new("A heart, just when I'm at full health. Of course.", "Сердечко — и ровно при полном здоровье. Ну конечно."),
        new("Running away from a flower. It shoots, all right?", "Убегаю от цветка. Он, между прочим, стреляет."),
        new("Dungeons pay double, and I know what for.", "В подземельях платят вдвое. И понятно за что."),
        new("What do you take from the dawnkeeper, the ability or the rest?", "Что берёте у хранительницы зари: умение или отдых?"),
        new("Does anybody else say sorry to the small ones?", "Кто ещё извиняется перед мелкими?"),
        new("The next cup is ours. I say that every time.", "Следующий кубок точно наш. Говорю это каждый раз."),
        new("Twin arrows and the fan. The screen is mostly arrows now.", "Стрелы-близнецы плюс веер. Экран теперь в основном из стрел."),
        new("If the ground turns red, it's about you.", "Если земля под ногами краснеет, это про вас."),
        new("Gold is for upgrades, I say, and open the shop.", "Золото — на улучшения, говорю я себе и открываю магазин."),
        new("The gardens are lovely. One day I'd like to see them without running.", "Сады чудесные. Посмотреть бы на них хоть раз не на бегу."),
        new("Who turned the heating on in the third chapter?", "Кто включил отопление в третьей главе?"),
        new("Cinderclaw is down, at the fifth try. Cake for everybody!", "Пеплокоготь повержен, с пятого раза. Всем торт!"),
        new("The hammers come back. THE HAMMERS COME BACK.", "Молоты возвращаются. МОЛОТЫ ВОЗВРАЩАЮТСЯ."),
        new("Two missions lost, and my tea is still too hot.", "Две миссии проиграны, а чай всё ещё горячий."),
        new("Can't sleep. At least my energy is full.", "Не спится. Зато энергия полная."),
        new("My daughter chose my abilities today. New record.", "Сегодня умения выбирала дочка. Новый рекорд."),
        new("Lunch break: one sandwich, one mission.", "Обеденный перерыв: один бутерброд, одна миссия."),
        new("Nobody walks across a pond. Their shots don't need to walk.", "По пруду никто не ходит. А выстрелам ходить и не надо."),
        new("An iron chest, and in it a feather cloak. I am a bird now.", "Железный сундук, а в нём плащ из перьев. Теперь я птица."),
        new("Poison them, then run in circles. Not elegant, but it works.", "Отравить и бегать кругами. Некрасиво, зато работает."),
        new("Is it just me, or do the giants look sad?", "Мне кажется или великаны какие-то грустные?"),
        new("Look in on the very first mission some time. They were so sweet back then.",
            "Загляните как-нибудь в самую первую миссию. Какие же они там милые."),
        new("Whoever planted those thorns has never worn sandals.", "Кто сажал эти колючки, тот никогда не ходил в сандалиях."),
        new("Whirling shields. Everybody laughs until the shots come.", "Щиты-карусель. Все смеются, пока не начнут стрелять."),
        new("Somebody sent me energy, so now my dinner is burnt. Thank you!", "Кто-то поделился энергией, и ужин сгорел. Спасибо!"),
        new("Don't ask me how, but the boss just fell over.", "Не спрашивайте как, но босс взял и упал."),
        new("I say \"easy room\", and then it isn't.", "Стоит сказать «лёгкая комната» — и всё."),
        new("Read what your items do. I started far too late.", "Читайте, что умеют ваши вещи. Лучше раньше, чем я."),
        new("I walk through the last gate slowly. Like in a film.", "В последние ворота захожу медленно. Как в кино."),
        new("Tip: let them come round the wall to you, one by one.", "Совет: пусть сами выходят к вам из-за стены, по одному."),
        new("Rain outside, tea in the cup, frost on the arrows. Perfect evening.", "За окном дождь, в кружке чай, на стрелах лёд. Идеальный вечер."),
        new("Don't forget today's gift. I always do.", "Не забудьте подарок дня. Я вот вечно забываю."),
        new("The half-moon comes back. So do they, sadly.", "Полумесяц возвращается. Они, к сожалению, тоже."),
    ];

    static readonly string[] Hellos = ["hi", "hello", "hey", "morning", "evening", "привет", "здравствуйте", "здорово", "хай", "салют"];

    public static bool IsGreeting(string text) =>
        text.Split([' ', ',', '.', '!', '?', ')']).Any(word => Hellos.Contains(word, StringComparer.OrdinalIgnoreCase));

    public readonly record struct Line(string English, string Russian)
    {
        public string In(Language language, string name) => string.Format(language == Language.Russian ? Russian : English, name);
    }
}
