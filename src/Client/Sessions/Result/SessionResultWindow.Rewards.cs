using Platform;

namespace Game.UI.Views;

// What the window shows one after the other: the experience, perhaps a new level of the account, the loot, the exits.
public sealed partial class SessionResultWindow
{
    const float RevealPause = 0.3f, ExitFadeSeconds = 0.2f, CloseButtonDelay = 1.5f;
    const int FewPrizes = 3, PrizesInRow = 5;

    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly LevelUpLock levelUpLock = null!;
    [Inject] readonly NewLevelsController newLevels = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly Game game = null!;

    ExperienceBar experienceBar = null!;
    UiRect largeCells = null!, smallCells = null!;
    Lifetime.Definition? reveal;
    PlayerLevelUpWindowData? levelUps;

    public bool HasLoot { get; private set => Change(ref field, value); }
    public bool ShowTitleCompleted { get; private set => Change(ref field, value); }
    public bool HasManyLoot => Prizes().Count() > FewPrizes;

    bool AreExitsShown { get; set; }

    /// <param name="Counter">The balance that the lobby's counter shows.</param>
    readonly record struct Prize(TypeOutputPrize Kind, int Count, ValueSubscriber<int>? Counter = null, int Id = 0);

    void BuildLoot(UiRect card)
    {
        card.AddText(() => ScriptLocalization.SessionResult_Loot, Theme.Number).AlongTop(14, 56);
        var well = card.AddPicture("panel/well").Fill(20, 76, 20, 24).Rect;
        largeCells = well.AddGrid(FewPrizes, 240, 240, spacing: 36, centresLastRow: true).Fill(0, 66, 0, 0);
        var list = well.AddList(padding: new Margins(ListRows.BarRoom, 10, ListRows.BarRoom, 10)).WithBar();
        list.Fill(12, 4, 12, 4).ShowIf(() => HasManyLoot);
        list.Bind(() => HasManyLoot && Prizes().Count() <= PrizesInRow, isOneRow => list.Fill(12, isOneRow ? 96 : 4, 12, 4));
        smallCells = list.Content!.AddGrid(PrizesInRow, 168, 168, centresLastRow: true);

        var empty = well.AddPart("No loot").Fill().ShowIf(() => ShowTitleCompleted && !Prizes().Any());
        empty.AddPicture("result/empty-bag").Anchor(Alignment.Top, 0, 40, 200, 200);
        empty.AddText(() => ScriptLocalization.SessionResult_NoLoot, Theme.Note with { Size = 36 }).AlongBottom(50, 60, margin: 24);
    }

    void ShowExperience()
    {
        var level = Data!.AccountLevel;
        var levelBefore = Result.AccountLevelBeforeDeposit;
        if (Result.Experience <= 0)
        {
            ShowStaticView();
            return;
        }

        user.Experience.ForceFire();
        if (levelBefore >= level || levelUpLock.Locked)
        {
            experienceBar.Show(level, level + 1, Math.Max(Data.StartExperience - Result.Experience, 0), Data.NeededExperience);
            experienceBar.FillTo(ContentLifetime, Data.StartExperience, RevealLoot);
            return;
        }

        var span = ExperienceAt(levelBefore + 1) - ExperienceAt(levelBefore);
        var start = ExperienceAt(level) + Data.StartExperience - Result.Experience - ExperienceAt(levelBefore);
        experienceBar.Show(levelBefore, levelBefore + 1, Math.Clamp(start, 0, span), span);
        experienceBar.FillTo(ContentLifetime, span, CelebrateLevel);
    }

    int ExperienceAt(int level) => settings.Levelups.Find(row => row.Level == level)?.CumulativeXp ?? 0;

    void CelebrateLevel()
    {
        // A window that is closed during the celebration must not keep the lock for good.
        var celebration = ContentLifetime.DefineNested();
        levelUpLock.Lock();
        celebration.Lifetime.AddAction(levelUpLock.Release);
        experienceBar.Celebrate(celebration.Lifetime, () =>
        {
            celebration.Terminate();
            levelUps = newLevels.Tell(Result.AccountLevelBeforeDeposit, onClose: ShowStaticView);
            if (uiConfig.PlayerLevelUpWindow.Open(levelUps) is not { } window)
                return;

            levelUpLock.Lock();
            window.Lifetime.AddAction(levelUpLock.Release);
        });
    }

    /// <summary>The account as it is now; a tutorial's result doesn't tell.</summary>
    void ShowStaticView()
    {
        if (!HasContent)
            return;

        var level = user.AccountLevel.Current;
        experienceBar.Show(level, level + 1, experience.ExperienceAccount, experience.SpanToNextLevel);
        RevealLoot();
    }

    IEnumerable<Prize> Prizes()
    {
        Prize[] amounts =
        [
            new(TypeOutputPrize.Gold, Result.Gold, user.Gold),
            new(TypeOutputPrize.Crystal, Result.Crystal, user.Crystal),
            new(TypeOutputPrize.CommonKey, Result.CommonKey, user.CommonKey),
            new(TypeOutputPrize.UncommonKey, Result.UncommonKey, user.UncommonKey),
            new(TypeOutputPrize.RareKey, Result.RareKey, user.RareKey),
            new(TypeOutputPrize.EpicKey, Result.EpicKey, user.EpicKey),
            new(TypeOutputPrize.LegendaryKey, Result.LegendaryKey, user.LegendaryKey),
            new(TypeOutputPrize.MythicKey, Result.MythicKey, user.MythicKey),
        ];
        var items = (Result.Equipment ?? []).Select(item => new Prize(Enum.Parse<TypeOutputPrize>($"{item.Type}"), 1, Id: item.Id));
        return amounts.Select(prize => prize with { Count = prize.Count + FromVideos(prize.Kind) }).Where(prize => prize.Count > 0).Concat(items);
    }

    /// <summary>The chests of new levels are opened over this window, and what was in them shows with the loot.</summary>
    int FromVideos(TypeOutputPrize kind) => levelUps?.VideoLoot.Where(loot => $"{loot.Type}" == $"{kind}").Sum(loot => loot.Amount) ?? 0;

    void RevealLoot()
    {
        reveal?.Terminate();
        reveal = ContentLifetime.DefineNested();
        RaisePropertyChanged(nameof(HasManyLoot));
        foreach (var cell in largeCells.Children.Concat(smallCells.Children).ToList())
            Scene.Destroy(cell.Object);
        game.StartCoroutine(Reveal(), reveal.Lifetime);
    }

    IEnumerator<Wait> Reveal()
    {
        yield return Wait.RealSeconds(2 * RevealPause);
        ShowTitleCompleted = true;
        yield return Wait.RealSeconds(RevealPause);
        foreach (var prize in Prizes())
        {
            var cell = (HasManyLoot ? smallCells : largeCells).AddPart<PrizeAbilityItem>();
            InjectParts(cell.Object);
            cell.PopUp().Init(Lifetime, prize.Kind, prize.Count, prize.Id);
            audio.PlayOneShot(AudioId.RewardItem);
            HasLoot = true;
            yield return Wait.RealSeconds(RevealPause);
            prize.Counter?.ForceFire();
        }

        AreExitsShown = true;
        RebindAll();
        FadeIn(ContinueButtonAlpha, alpha => ContinueButtonAlpha = alpha, 0);
        FadeIn(CloseButtonAlpha, alpha => CloseButtonAlpha = alpha, CloseButtonDelay);

        void FadeIn(float from, Action<float> show, float delay) =>
            Motions.Value(from, 1, ExitFadeSeconds, show).Delay(delay).On(MotionClock.Real).ToLifetime(Lifetime);
    }

    /// <summary>Held while a new level of the account is being celebrated, so that a second result doesn't celebrate it again.</summary>
    public sealed class LevelUpLock
    {
        public bool Locked { get; private set; }

        public void Lock() => Locked = true;
        public void Release() => Locked = false;
    }
}
