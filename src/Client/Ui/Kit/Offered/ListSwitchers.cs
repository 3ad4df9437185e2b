using Platform;

namespace Game.UI;

/// <summary>Offered to templates: two arrows that step through a list of texts.</summary>
public sealed class TextSwitcherComponent : UISwitcherBase
{
    List<string> texts = [];

    [Bindable] public string? ContentText { get; private set => Change(ref field, value); }

    protected override void BuildContent(UiRect room) => room.AddText(() => ContentText, Theme.Number).Fill();
    protected override void OnUpdate() => ContentText = texts.ElementAtOrDefault(Id) ?? ContentText;

    protected override void OnSetListData<T>(List<T> list)
    {
        texts = list as List<string> ?? [];
        if (Id < MinIndex || Id > MaxIndex)
            Id = MinIndex;
    }
}

/// <summary>Offered to templates: two arrows that step through a list of sprites.</summary>
public sealed class ImageSwitcherComponent : UISwitcherBase
{
    List<Sprite> sprites = [];

    [Bindable] public Sprite? ContentSprite { get; private set => Change(ref field, value); }

    protected override void BuildContent(UiRect room) => room.AddPicture(() => ContentSprite).Fill();
    protected override void OnUpdate() => ContentSprite = sprites.ElementAtOrDefault(Id) ?? ContentSprite;
    protected override void OnSetListData<T>(List<T> list) => sprites = list as List<Sprite> ?? [];
}
