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
    ];

    static readonly string[] Hellos = ["hi", "hello", "hey", "morning", "evening", "привет", "здравствуйте", "здорово", "хай", "салют"];

    public static bool IsGreeting(string text) =>
        text.Split([' ', ',', '.', '!', '?', ')']).Any(word => Hellos.Contains(word, StringComparer.OrdinalIgnoreCase));

    public readonly record struct Line(string English, string Russian)
    {
        public string In(Language language, string name) => string.Format(language == Language.Russian ? Russian : English, name);
    }
}
