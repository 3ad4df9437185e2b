using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Views;

/// <summary>What a game account has reached, so that the player knows it again.</summary>
public sealed class LinkAccountItem : APropertyBindableBehaviour
{
    public string Name { get; private set; } = "";
    public string AccountLevel { get; private set; } = "";
    public string CoinsCount { get; private set; } = "";
    public string GemsCount { get; private set; } = "";
    public AvatarFace Face { get; private set; }

    public void Init(string? name, int level, int coins, int gems, AvatarFace face)
    {
        Face = face;
        Name = name ?? "";
        AccountLevel = $"{level}";
        CoinsCount = coins.ToCommaString();
        GemsCount = gems.ToCommaString();
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.PreferredSize(height: 232).AddPicture("panel/card").Fill();
        root.AddAvatar(() => Face).Place(28, 28, 168, 168);
        root.AddIcon("currency/experience", 176, 180, 92).Rect.AddText(() => AccountLevel, Theme.Label).Fill(8, 0, 8);
        root.AddText(() => Name, Theme.Heading, Alignment.Left).Place(244, 30, 590, 70).Literal = true;
        root.AddNumberPill("currency/gold", "", 270, 126, 290).Bind(() => CoinsCount);
        root.AddNumberPill("currency/crystal", "", 606, 126, 236).Bind(() => GemsCount);
    }
}
