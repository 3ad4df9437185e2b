using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

/// <summary>The frame round a portrait.</summary>
public enum AvatarKind { Free = 0, Premium = 1, Special = 2, Social = 3 }

/// <param name="Portrait">Without one the archer shows.</param>
public readonly record struct AvatarFace(Sprite? Portrait, AvatarKind Kind = AvatarKind.Free);

/// <summary>A player's portrait in its frame.</summary>
public sealed class AvatarFrame : Component, IValueView<AvatarFace>
{
    const string Archer = "avatar/archer";

    public required Image Portrait { get; init; }
    public required Image Frame { get; init; }

    public void Show(AvatarFace value)
    {
        Portrait.Sprite = value.Portrait ?? Sprite.Of(Archer);
        Frame.Sprite = Sprite.Of($"avatar/frame-{value.Kind.ToString().ToLowerInvariant()}");
    }
}

public static class AvatarFrames
{
    /// <summary>For example <c>row.AddAvatar(() => avatars.FaceOf(member.Profile))</c> with the <see cref="AvatarController"/>.</summary>
    public static AvatarFrame AddAvatar(this UiRect parent, Func<AvatarFace> face, float size = 120, [CallerArgumentExpression(nameof(face))] string code = "")
    {
        var root = parent.AddPart("Avatar").DefaultSize(size, size);
        var portrait = root.AddPicture("avatar/archer").Fill();
        portrait.Rect.AnchorMin = new(0.05f);
        portrait.Rect.AnchorMax = new(0.95f);

        // The player's own portrait can change or arrive while it shows.
        return root.Object.Add(new AvatarFrame { Portrait = portrait, Frame = root.AddPicture("avatar/frame-free").Fill() }).Bind(face, code).EverySecond();
    }
}
