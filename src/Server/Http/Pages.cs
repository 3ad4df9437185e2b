using System.Text;
using Shared.Protocol;

namespace Server.Http;

/// <summary>The plain pages that the game opens in the player's browser, in both of its languages.</summary>
static class Pages
{
    const string Privacy = """
        <h1>Privacy</h1>
        <p>Tolvane and its server both run on this computer. Your hero, your settings and a random number that stands for this installation are kept
        in the game's own folder. Nothing about you leaves the computer: there is no tracking, and the shop and the adverts only pretend.</p>
        <p>You meet nobody else here: the other players, their clans and what they write are made up by the game.</p>
        <p>To remove everything that the game knows, delete that folder.</p>
        <h1 lang="ru">Конфиденциальность</h1>
        <p lang="ru">Tolvane и её сервер работают на этом компьютере. Ваш герой, настройки и случайный номер этой установки хранятся в папке игры.
        Никакие сведения о вас не покидают компьютер: слежки нет, а магазин и реклама ненастоящие.</p>
        <p lang="ru">Настоящих людей вы здесь не встретите: других игроков, их кланы и сообщения придумывает игра.</p>
        <p lang="ru">Чтобы стереть всё, что знает игра, удалите эту папку.</p>
        """;

    const string Support = """
        <h1>Help</h1>
        <p>The archer shoots while she stands still. Drag to run; let go to shoot. Escape goes back.</p>
        <p>If the game can't reach its server, close it and start it again: your progress is kept after every step.</p>
        <h1 lang="ru">Помощь</h1>
        <p lang="ru">Лучница стреляет, пока стоит на месте. Тяните, чтобы бежать, и отпустите, чтобы стрелять. Escape возвращает назад.</p>
        <p lang="ru">Если игра не может связаться с сервером, закройте её и запустите снова: прогресс сохраняется после каждого шага.</p>
        """;

    public static Answer? Find(string path) => path switch
    {
        LocalHost.PrivacyPath => Page(Privacy),
        LocalHost.SupportPath => Page(Support),
        _ => null,
    };

    static Answer Page(string body) => new(200, Encoding.UTF8.GetBytes($"""
        <!doctype html>
        <html lang="en">
        <title>Tolvane</title>
        <body style="font: 18px/1.5 sans-serif; max-width: 40em; margin: 3em auto; padding: 0 1em">
        {body}
        </body>
        </html>
        """), "text/html; charset=utf-8");
}
