using Game.UI;
using Platform;

namespace Game.Social;

/// <summary>A clan at the top of its page or card: the large flag, its numbers and what it says of itself.</summary>
public sealed class ClanHeader : ClanItem
{
    public const float Height = 372;

    const float FlagSize = 236;

    public string? ClanDescription => Clan?.Description;

    protected override void Build(UiRect root)
    {
        root.AddPart("Mast").Place(44, 46, FlagSize, FlagSize).Floats(0, 5, 4).AddClanFlag(() => ClanFlag).Fill();

        var facts = root.AddColumn(10, Alignment.TopLeft).Fill(FlagSize + 72, 24, 32, 100);
        facts.AddPlayerText(() => ClanName, Theme.Title).PreferredSize(height: 86);
        var numbers = facts.AddRow(18).PreferredSize(height: 84);
        numbers.Object.Get<LineGroup>()!.Stretches = false;
        numbers.AddStat(ClanPieces.PowerIcon, () => Power, 200);
        numbers.AddStat("menu/friends", () => MemberCount, 190);
        var tag = numbers.AddRow(0).Named("Tag").PreferredSize(262, 84);
        tag.Object.Get<LineGroup>()!.Stretches = false;
        tag.AddStat("glyph/contentCopy", () => ClanTag, 262);
        tag.OnTap(CopyTag);
        AddTerms(facts, namesCountry: true);

        root.AddPlayerText(() => ClanDescription, Theme.Label with { Top = Theme.Cream, Bottom = Theme.Cream, Outline = 3.5f }, Alignment.Centre, wraps: true)
            .AlongBottom(6, 86, margin: 44);
    }
}
