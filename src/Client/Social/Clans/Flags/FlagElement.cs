using Game.UI;
using Platform;

namespace Game.Social;

public enum FlagElementType { Form = 0, Color = 1, Icon = 2 }

/// <summary>One choice of the flag editor.</summary>
public sealed class FlagElement : APropertyBindableBehaviour
{
    [Inject] readonly FormsForFlagsPreset preset = null!;

    Action<FlagElementType, int> onClick = null!;
    FlagElementType type;
    int id;

    public Sprite? Icon => type switch
    {
        FlagElementType.Form => preset.GetRim(id),
        FlagElementType.Color => Sprite.Of("flag/ColorBase"),
        _ => preset.GetIcon(id),
    };

    public Colour Color => type == FlagElementType.Color ? preset.GetColor(id) : Colour.White;

    public void Init(FlagElementType kind, int number, Action<FlagElementType, int> click)
    {
        type = kind;
        id = number;
        onClick = click;
        Object.Name = $"{kind} {number}";
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.AddPicture("row/plain").Fill();
        root.AddPicture(() => Icon).Fill(18, 16, 18, 20).BindColour(() => Color);
        root.AddPicture(() => type == FlagElementType.Form ? preset.GetField(id) : null).Fill(18, 16, 18, 20).Tinted(Theme.Mist);
        root.OnTap(() => onClick(type, id), AudioId.Click_switch);
    }
}
