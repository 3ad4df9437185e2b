using System.Runtime.CompilerServices;
using Platform;
using Shared.Types;

namespace Game.UI;

/// <summary>A player's id, which a tap copies.</summary>
public static class IdPill
{
    public static UiRect AddIdPill(this UiRect parent, Func<string?> text, Action copy, [CallerArgumentExpression(nameof(text))] string code = "")
    {
        var place = parent.AddPart("Id").DefaultSize(660, 84);
        place.OnTap(copy);
        var pill = place.AddPicture("bar/pill").Fill(0, 14, 0, 14).Rect;
        pill.AddText(text, Theme.Small, code: code).Fill(22, 0, 66);
        pill.AddPicture("glyph/contentCopy").Anchor(Alignment.Right, -18, 0, 40, 40);
        return place;
    }

    public static void CopyId(this ToastController toasts, ObjectId id)
    {
        Device.Clipboard = $"{id}";
        toasts.Show(ScriptLocalization.player_id_copy);
    }
}
