using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

/// <summary>A player's portrait in its frame. Without one it shows the archer.</summary>
public sealed class AvatarFrame : Component, IValueView<Sprite?>
{
    const string Archer = "avatar/archer";

    public required Image Portrait { get; init; }
    public required Image Frame { get; init; }

    /// <summary>For the player's own, and for the chosen one.</summary>
    public void SetGolden(bool isGolden) => Frame.Sprite = Sprite.Of(isGolden ? "avatar/frame-gold" : "avatar/frame-rim");

    public void Show(Sprite? value) => Portrait.Sprite = value ?? Sprite.Of(Archer);

    internal static AvatarFrame Add(UiRect parent, float size)
    {
        var root = parent.AddPicture("avatar/ground").Named("Avatar").DefaultSize(size, size).Rect;
        var portrait = root.AddPicture(Archer).Fill();
        portrait.Rect.AnchorMin = new(0.07f, 0.06f);
        portrait.Rect.AnchorMax = new(0.93f, 0.92f);
        return root.Object.Add(new AvatarFrame { Portrait = portrait, Frame = root.AddPicture("avatar/frame-rim").Fill() });
    }
}

public static class AvatarFrames
{
    /// <summary>For example <c>row.AddAvatar(() => avatars.GetSprite(member.Avatar))</c> with the <c>AvatarsPreset</c>.</summary>
    public static AvatarFrame AddAvatar(this UiRect parent, Func<Sprite?> portrait, float size = 120, [CallerArgumentExpression(nameof(portrait))] string code = "") =>
        AvatarFrame.Add(parent, size).Bind(portrait, code);
}
