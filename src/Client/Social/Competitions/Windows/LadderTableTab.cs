using Game.Social;
using Platform;

namespace Game.UI.Views;

/// <summary>Everybody on the ladder, from the top down.</summary>
public sealed class LadderTableTab : ATab
{
    [Inject] readonly LadderController ladder = null!;

    public List<GridItemData> Items { get; private set => Change(ref field, value); } = [];

    public override void UpdateView()
    {
        MakeBindReadyAndRebindAll();
        ladder.GetTournaments();
    }

    protected override void Build(UiRect root) =>
        root.AddPart("Ladder").Fill(6, 14, 0, 0).AddRecyclingList(() => Items, (LadderPlaceItem row, GridItemData item) => row.Init(item), spacing: 12);

    protected override void OnLifetimeInitialized()
    {
        ladder.OnChanged.Subscribe(Lifetime!, _ => FillTable());
        FillTable();
    }

    void FillTable()
    {
        if (ladder.ActiveTournament?.Grid is not { Places: not null } grid)
            return;

        var loot = ladder.GetRewards().ConvertAll(reward => ladder.GetLoot(reward.Bundle));
        Items =
        [
            .. from row in grid.Places
               orderby row.Value
               let number = ladder.GetRewardGroup(row.Value)
               let player = grid.Profiles?.Find(profile => profile.CharacterId == row.Key)
               let points = grid.Points?.GetValueOrDefault(row.Key) ?? 0
               select new GridItemData(row.Value, number, row.Key == ladder.MyId, player, points, number > 0 ? loot[number - 1] : []),
        ];
    }
}
