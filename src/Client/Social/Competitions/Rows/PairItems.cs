using Game.Social;
using Platform;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>Two sides of a bracket, one above the other, and the fork that leads from them to the winner. Without a pair it shows empty seats.</summary>
public abstract class PairItem : APropertyBindableBehaviour
{
    public const float Height = 244;

    const float SideHeight = 118, EmblemSize = 92, WinnerSize = 132, ForkWidth = 76;

    BracketController competition = null!;
    BracketPair? pair;

    public bool WinnerIsPresent => pair != null && pair.WinnerId != ObjectId.Empty;
    public bool WinnerIsTopClan => WinnerIsPresent && pair!.WinnerId == IdOf(0);
    public bool WinnerIsMine => WinnerIsPresent && WinnerId == competition.MyId;
    public bool ShowPoints => pair is { Participants.Count: > 0 };

    /// <summary>From 0.</summary>
    protected int Round { get; private set; }

    ObjectId WinnerId => pair?.WinnerId ?? ObjectId.Empty;

    public void Init(BracketController owner, BracketPair? shown, int round)
    {
        competition = owner;
        pair = shown;
        Round = round;
        MakeBindReadyAndRebindAll();
    }

    /// <summary>None for a side that the grid doesn't list.</summary>
    protected abstract string? NameOf(ObjectId side);

    protected abstract string NoteOf(ObjectId side);
    protected abstract UiRect AddEmblem(UiRect parent, Func<ObjectId> side, float size);
    protected abstract void OpenDetails(ObjectId side);

    protected override void Build(UiRect root)
    {
        root.DefaultSize(900, Height);
        root.AddPicture(() => Sprite.Of(!WinnerIsPresent ? "competition/fork" : WinnerIsTopClan ? "competition/fork-top" : "competition/fork-bottom"))
            .Anchor(Alignment.Right, -WinnerSize + 8, 0, ForkWidth + 24, 160);

        var seats = root.AddPart("Sides").Fill(right: WinnerSize + ForkWidth);
        AddSide(seats.AddPart("Top side").AlongTop(0, SideHeight), 0);
        AddSide(seats.AddPart("Bottom side").AlongBottom(0, SideHeight), 1);

        var winner = root.AddPicture(() => Sprite.Of(WinnerIsMine ? "row/own" : "competition/seat"))
            .Named("Winner").Anchor(Alignment.Right, 0, 0, WinnerSize, WinnerSize).Rect;
        winner.AddText("?", Theme.Disabled(Theme.Title)).Fill().ShowIf(() => !WinnerIsPresent);
        var emblem = AddEmblem(winner, () => WinnerId, WinnerSize - 14).Anchor(Alignment.Centre, 0, 0, WinnerSize - 14, WinnerSize - 14);
        emblem.ShowIf(() => WinnerIsPresent).OnTap(() => OpenDetails(WinnerId));
        emblem.AddPicture("competition/crown").Anchor(Alignment.Top, 0, -46, 72, 72);
    }

    ObjectId IdOf(int seat) => pair?.Participants.ElementAtOrDefault(seat)?.Id ?? ObjectId.Empty;

    bool HasLost(int seat) => WinnerIsPresent && IdOf(seat) != WinnerId;

    RowState StateOf(int seat) => !ShowPoints ? RowState.Done : IdOf(seat) == competition.MyId ? RowState.Own : HasLost(seat) ? RowState.Done : RowState.Plain;

    void AddSide(UiRect seat, int index)
    {
        seat.AddPicture("row/done").Fill().Bind(() => Sprite.Of($"row/{StateOf(index).ToString().ToLowerInvariant()}"));
        seat.AddText(() => ScriptLocalization.Competition_EmptySeat, Theme.Note).Fill(24, 0, 24).ShowIf(() => !ShowPoints);

        var side = seat.AddPart("Side").Fill().ShowIf(() => ShowPoints);
        side.OnTap(() => OpenDetails(IdOf(index)));
        side.Object.Add<CanvasGroup>().Bind(new CanvasGroupAlphaBinder(), () => HasLost(index) ? 0.55f : 1);

        AddEmblem(side, () => IdOf(index), EmblemSize).Anchor(Alignment.Left, 16, -1, EmblemSize, EmblemSize);
        side.AddText(() => NameOf(IdOf(index)) ?? ScriptLocalization.CompetitionClanRemoved, Theme.Number, Alignment.Left)
            .Fill(124, 14, 210, 54).Literal = true;
        side.AddText(() => NoteOf(IdOf(index)), Theme.Small with { Size = 26 }, Alignment.Left).Fill(126, 64, 210, 18).Literal = true;
        side.AddPoints(() => pair!.Participants.ElementAtOrDefault(index)?.Points ?? 0, Theme.Number, Alignment.Right)
            .Anchor(Alignment.Right, -24, -2, 190, 60);
    }
}

public sealed class ClanTournamentPairItem : PairItem
{
    [Inject] readonly UserClanTournamentsController cup = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    protected override string? NameOf(ObjectId side) => Find(side)?.Name;
    protected override string NoteOf(ObjectId side) => Find(side) is { } clan ? string.Format(ScriptLocalization.Competition_Members, clan.MembersCount) : "";
    protected override UiRect AddEmblem(UiRect parent, Func<ObjectId> side, float size) =>
        (UiRect)parent.AddClanFlag(() => Find(side())?.Badge, size).Transform;

    protected override void OpenDetails(ObjectId side)
    {
        if (Find(side) != null)
            this.OpenClanPoints(uiConfig, cup, side, CvcStage.Stage1 + Round);
    }

    ClanInfoDto? Find(ObjectId side) => cup.ActiveTournament?.Grid?.Clans?.Find(clan => clan.Id == side);
}

public sealed class PvpTournamentPairItem : PairItem
{
    [Inject] readonly PvpTournamentsController pvp = null!;
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    protected override string? NameOf(ObjectId side) => Find(side)?.Name;

    protected override string NoteOf(ObjectId side) => Find(side) is not { } player
        ? ""
        : string.Format(ScriptLocalization.Competition_Level, player.Level) + (player.Clan is { } clan ? $" · {clan.Name}" : "");

    protected override UiRect AddEmblem(UiRect parent, Func<ObjectId> side, float size)
    {
        var avatar = (UiRect)parent.AddAvatar(() => avatars.FaceOf(Find(side())), size).Transform;
        avatar.AddClanFlag(() => Find(side())?.Clan?.Badge).Anchor(Alignment.BottomRight, 12, 6, size / 2, size / 2);
        return avatar;
    }

    protected override void OpenDetails(ObjectId side)
    {
        if (Find(side) is { } player && !uiConfig.ProfileWindow.IsInHistory)
            uiConfig.ProfileWindow.Open(new ProfileWindowData(player));
    }

    ProfileDto? Find(ObjectId side) => pvp.ActiveTournament?.Grid?.Profiles?.Find(player => player.CharacterId == side);
}
