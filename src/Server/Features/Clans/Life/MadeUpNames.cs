namespace Server.Features.Clans;

/// <summary>What made-up players call themselves and their clans.</summary>
static class MadeUpNames
{
    static readonly string[] GivenNames =
    [
        "Mira", "Jonas", "Katya", "Tomek", "Lena", "Oskar", "Yuki", "Diego", "Freya", "Pavel", "Ines", "Marco", "Sasha", "Noor", "Felix", "Anya", "Theo",
        "Zoe", "Ravi", "Elsa", "Hugo", "Nika", "Kenji", "Lucia", "Arne", "Dasha", "Milo", "Ivy", "Bruno", "Tess", "Emre", "Olga", "Finn", "Maya", "Leo",
        "Greta", "Artem", "Chloe", "Sven", "Rosa", "Jin", "Vera", "Nils", "Aiko", "Pablo", "Ida", "Max", "Lotte",
    ];

    static readonly string[] Nicknames =
    [
        "Pancake", "NoScope", "Bramble", "TeaAndArrows", "Lagging", "OneMoreRun", "Quiverly", "Mossback", "Sir Dodge", "Biscuit", "Nightjar", "Fletch",
        "CritHappens", "Bowtie", "Old Badger", "Pinecone", "AFK Mum", "Ricochet", "Juniper", "Lefty", "Wasabi", "Hedgehog", "Thistle", "Snack Break",
        "Kestrel", "Dumpling", "Almost Won", "Marmot", "Captain Nap", "Firefly", "Pickles", "Longshot", "Waffles", "Magpie", "Dad Mode", "Nettle",
    ];

    static readonly string[] Adjectives = ["Swift", "Lazy", "Red", "Silent", "Tiny", "Lucky", "Grumpy", "Frost", "Wild", "Sly",
        "Iron", "Sleepy", "Storm", "Ash"];
    static readonly string[] Nouns = ["Fox", "Otter", "Arrow", "Owl", "Wolf", "Panda", "Raven", "Moth", "Lynx", "Toad", "Hawk", "Bear", "Wasp", "Hare"];

    /// <summary>From beginners to veterans.</summary>
    static readonly (string Name, Country Country, string English, string Russian)[] Clans =
    [
        ("Green Sprouts", Country.International, "New here? So are we. Everybody is welcome!", "Новичок? Мы тоже. Рады всем!"),
        ("Tea Break", Country.EUGB, "A run, a cup of tea, another run. Knock first.", "Забег, чашка чая, ещё забег. Стучитесь."),
        ("Lost Arrows", Country.NAUS, "We miss a lot, but we miss together.", "Мы часто мажем, зато вместе."),
        ("Mossy Boots", Country.EUSE, "Slow and steady. No duties, no drama.", "Тише едешь — дальше будешь. Без обязаловки."),
        ("Night Owls", Country.International, "For those who play when the house is asleep.", "Для тех, кто играет, когда все спят."),
        ("Capivaras", Country.SABR, "Calm folk. We share our energy.", "Спокойный народ. Делимся энергией."),
        ("Северный ветер", Country.EURU, "A friendly clan. Say hello when you come in.", "Дружный клан. Зашли — поздоровайтесь."),
        ("Fox Den", Country.NACA, "Small, warm and a little sly.", "Тут тесно, тепло и немного хитро."),
        ("Waldläufer", Country.EUDE, "Daily quests, every day. That is all we ask.", "Ежедневные задания каждый день. Больше не просим."),
        ("Drop Bears", Country.OCAU, "Look up.", "Посмотри наверх."),
        ("Les Flèches", Country.EUFR, "Style first, damage second.", "Сначала стиль, потом урон."),
        ("Ember Guard", Country.International, "We play every cup. Bring your bow.", "Не пропускаем ни одного кубка. Бери лук и заходи."),
        ("Los Halcones", Country.EUES, "Sharp eyes and good company.", "Зоркий глаз и хорошая компания."),
        ("Paper Cranes", Country.ASJP, "A thousand runs, one wish.", "Тысяча забегов, одно желание."),
        ("Iron Oaks", Country.International, "Active players only. Tell us when you go on holiday.", "Только активные. Уезжаете — предупредите."),
        ("Медведи", Country.EURU, "We sleep in winter and win in spring.", "Зимой спим, весной побеждаем."),
        ("Storm Riders", Country.NAUS, "Aiming for the next league. Points are expected.", "Идём в следующую лигу. Очки обязательны."),
        ("White Tigers", Country.ASKR, "Fast runs, clean dodges.", "Быстрые забеги, чистые уклонения."),
        ("Old Guard", Country.International, "Here since the first arrow flew.", "Мы здесь с первой стрелы."),
        ("Crownfall", Country.International, "The top of the table. Veterans only.", "Вершина таблицы. Только ветераны."),
    ];

    /// <summary>A random name. It may be taken: ask again.</summary>
    public static string ForPlayer(Random random) => random.Next(10) switch
    {
        < 2 => random.Pick(GivenNames),
        < 4 => random.Pick(Nicknames),
        < 7 => random.Pick(Adjectives) + random.Pick(Nouns),
        7 => $"{random.Pick(GivenNames)}{random.Next(7, 100)}",
        8 => $"{random.Pick(GivenNames)} {(char)('A' + random.Next(23))}.",
        _ => $"{random.Pick(GivenNames)}_{random.Pick(Nouns)}".ToLowerInvariant(),
    };

    public static (string Name, Country Country, string Description) ForClan(int index, Language language)
    {
        var (name, country, english, russian) = Clans[index % Clans.Length];
        if (index < Clans.Length)
            return (name, country, language == Language.Russian ? russian : english);

        // Without a description, as that of another clan would be recognised.
        var random = new Random(index);
        return ($"{random.Pick(Adjectives)} {random.Pick(Nouns)}", country, "");
    }

    public static T Pick<T>(this Random random, IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
}
