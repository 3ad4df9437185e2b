using System.Numerics;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Presets;
using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

public sealed class ConstructorFlagWindowData(BadgeDto badge, Action<BadgeDto> onClose) : UIData
{
    public int IdForm { get; set; } = badge.Background;
    public int IdColor { get; set; } = badge.Pattern;
    public int IdIcon { get; set; } = badge.Icon;

    /// <summary>Gets the new flag when it is applied, and only then.</summary>
    public Action<BadgeDto> OnClose => onClose;
}

/// <summary>Puts a flag together from a form, a colour and a sign, with the result as a shield above them.</summary>
public sealed class ConstructorFlagWindow : UIView<ConstructorFlagWindowData>, IUIFullScreen, IUpdate
{
    const float PreviewSize = 500, IconSize = 196, IconSway = 13, CellSize = 138, Gap = 16;
    const int Columns = 6;

    [Inject] readonly FormsForFlagsPreset preset = null!;
    [Inject] readonly UIRenderTextureController previews = null!;
    [Inject] readonly QualityController quality = null!;

    CurrentFlagComponent? preview;
    Image icon = null!;

    public Sprite? Icon => preset.GetIcon(Data!.IdIcon);
    public Texture? RawTexture => preview?.Texture;

    public void OnClickFlagElement(FlagElementType type, int id)
    {
        if (type == FlagElementType.Form)
            Data!.IdForm = id;
        else if (type == FlagElementType.Color)
            Data!.IdColor = id;
        else
            Data!.IdIcon = id;

        ShowChoice();
    }

    public void OnClickApplyChanges()
    {
        Data!.OnClose(new BadgeDto { Background = Data.IdForm, Pattern = Data.IdColor, Icon = Data.IdIcon });
        CloseSelf();
    }

    /// <summary>The flat sign turns with the shield's face.</summary>
    public void Update()
    {
        var sway = CurrentFlagComponent.Sway;
        icon.Rect.Anchored = icon.Rect.Anchored with { X = IconSway * sway };
        icon.Rect.LocalScale = new(1 - 0.09f * sway * sway, 1, 1);
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddBareWindowFrame(
            ClanPieces.Accent, PageFrames.TopBarHeight + PreviewSize, lightX: null, lightY: PageFrames.TopBarHeight + PreviewSize / 2);
        var stage = frame.Top.AddPart("Preview").Anchor(Alignment.Bottom, 0, 0, PreviewSize, PreviewSize);
        stage.Object.Add(new RawImage { IsHitTarget = false }).Bind(() => RawTexture);
        icon = stage.AddPicture(() => Icon).Anchor(Alignment.Centre, 0, -10, IconSize, IconSize);

        var column = frame.Body.AddScrollColumn(spacing: 8);
        AddChoices(column, FlagElementType.Form, () => ScriptLocalization.Flag_Form, () => preset.Form.Count, () => Data!.IdForm);
        AddChoices(column, FlagElementType.Color, () => ScriptLocalization.Flag_Colour, () => preset.Colors.Count, () => Data!.IdColor);
        AddChoices(column, FlagElementType.Icon, () => ScriptLocalization.Flag_Icon, () => preset.IconCount, () => Data!.IdIcon);
        frame.Footer.AddButton(EButtonColor.Green, () => ScriptLocalization.Button_Apply, OnClickApplyChanges);
    }

    protected override void OnOpen()
    {
        preview = previews.GetRenderTexture<CurrentFlagComponent>(Lifetime, RawObjectType.ClanFlag, PreviewSize, PreviewSize);

        // The preview stays, with its form and colour; only its texture is a new one.
        quality.OnChange.Subscribe(Lifetime, () => RaisePropertyChanged(nameof(RawTexture)));
        ShowChoice();
    }

    void AddChoices(UiRect column, FlagElementType type, Func<string> title, Func<int> count, Func<int> chosen)
    {
        column.AddHeading(title);
        var room = column.AddColumn(0);
        var grid = room.AddGrid(Columns, CellSize, CellSize, Gap);
        grid.BindList(() => Enumerable.Range(0, count()), (FlagElement cell, int id) => cell.Init(type, id, OnClickFlagElement), nameof(Data));
        var frame = room.AddPicture("card/chosen").Anchor(Alignment.Centre, 0, 0, CellSize, CellSize).IgnoreLayout();
        frame.Object.Add(new SelectionFrame { Image = frame, Cells = grid, Chosen = chosen });
    }

    void ShowChoice()
    {
        preview?.OnChangeForm(Data!.IdForm);
        preview?.OnChangeColor(Data!.IdColor);
        RaisePropertyChanged(nameof(Icon));
        RaisePropertyChanged(nameof(RawTexture));
    }

    /// <summary>Lies on the chosen cell, and glides there when it is another.</summary>
    sealed class SelectionFrame : Component, ILateUpdate
    {
        const float MoveSeconds = 0.35f;

        Transform? target;
        Vector3 startOffset;
        float startTime;

        public required Image Image { get; init; }
        public required UiRect Cells { get; init; }
        public required Func<int> Chosen { get; init; }

        public void LateUpdate()
        {
            var cell = Cells.Children.ElementAtOrDefault(Chosen());
            if (cell != null && target != null && cell != target)
            {
                startOffset = Transform.Position - cell.Position;
                startTime = Clock.RealNow;
            }

            target = cell;
            Image.Enabled = cell != null;
            if (cell != null)
                Transform.Position = cell.Position + startOffset * (1 - Ease.OutCubic.At(Math.Min((Clock.RealNow - startTime) / MoveSeconds, 1)));
        }
    }
}
