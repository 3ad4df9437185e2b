using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

/// <summary>
/// The short way to add binders in a <c>Build</c>: each call takes the value as code, and returns its element to be placed or bound
/// further. The last parameter is filled in by the compiler.
/// </summary>
public static class Bindings
{
    const string Value = "value";

    /// <summary>A label with a text of the view, or with a term.</summary>
    public static Label AddText(
        this UiRect parent, Func<string?> value, TextStyle style, Alignment alignment = Alignment.Centre, bool wraps = false,
        [CallerArgumentExpression(Value)] string code = "") =>
        parent.AddText("", style, alignment, wraps).Bind(value, code);

    /// <summary>An undistorted sprite of the view; nothing shows while there is none.</summary>
    public static Image AddPicture(this UiRect parent, Func<Sprite?> value, [CallerArgumentExpression(Value)] string code = "") =>
        parent.AddPart("Picture").Object.Add(new Image { KeepsAspect = true, IsHitTarget = false, Enabled = false }).Bind(value, code);

    public static Label Bind(this Label label, Func<string?> value, [CallerArgumentExpression(Value)] string code = "") =>
        label.Bind(new TextBinder(), value, code);

    /// <summary>The image is switched off while there is no sprite.</summary>
    public static Image Bind(this Image image, Func<Sprite?> value, [CallerArgumentExpression(Value)] string code = "") =>
        image.Bind(new ImageBinder { HidesWithoutSprite = true }, value, code);

    public static RawImage Bind(this RawImage image, Func<Texture?> value, [CallerArgumentExpression(Value)] string code = "") =>
        image.Bind(new TextureBinder { MakeTransparentOnNullSprite = true }, value, code);

    public static Bar Bind(this Bar bar, Func<float> value, [CallerArgumentExpression(Value)] string code = "") =>
        bar.Bind(value, share => bar.Value = share, code);

    public static T BindColour<T>(this T graphic, Func<Colour> value, [CallerArgumentExpression(Value)] string code = "") where T : Graphic =>
        graphic.Bind(new GraphicColorBinder { Element = graphic }, value, code);

    /// <summary>For the pieces of the kit: a price, an item, a count.</summary>
    public static T Bind<T, TValue>(this T piece, Func<TValue> value, [CallerArgumentExpression(Value)] string code = "")
        where T : Component, IValueView<TValue> =>
        piece.Bind(value, piece.Show, code);

    /// <summary>Anything else: <c>part.Bind(() => Side, part.TurnTo)</c>.</summary>
    public static T Bind<T, TValue>(this T element, Func<TValue> value, Action<TValue> show, [CallerArgumentExpression(Value)] string code = "")
        where T : Component =>
        element.Bind(new ActionBinder<TValue>(show), value, code);

    /// <summary>With a binder of one's choice: <c>image.Bind(new ImageFillAmountBinder(), () => Share)</c>.</summary>
    public static T Bind<T, TValue>(this T element, AValueBinder<TValue> binder, Func<TValue> value, [CallerArgumentExpression(Value)] string code = "")
        where T : Component
    {
        element.Object.Add(Connect(binder, code, value));
        return element;
    }

    /// <summary>The element is there only while the value is true. Bindings inside it are not read meanwhile.</summary>
    public static T ShowIf<T>(this T element, Func<bool> value, [CallerArgumentExpression(Value)] string code = "") where T : Component
    {
        var binder = Connect(new SceneObjectEnableBinder { SceneObject = element.Object, DisableObjectsOnCreate = true }, code, value);
        binder.Target.Object.Add(binder);
        return element;
    }

    /// <summary>The control is grey and takes no taps while the value is false.</summary>
    public static T EnableIf<T>(this T control, Func<bool> value, [CallerArgumentExpression(Value)] string code = "") where T : Selectable =>
        control.Bind(new InteractableEnableBinder { Element = control }, value, code);

    /// <summary>All sprites on and below the element are muted while the value is true: for what is locked or claimed.</summary>
    public static T MuteIf<T>(this T element, Func<bool> value, [CallerArgumentExpression(Value)] string code = "") where T : Component =>
        element.Bind(value, isMuted => element.SetMuted(isMuted), code);

    /// <summary>The element's bindings are also read once a second: for countdowns.</summary>
    public static T EverySecond<T>(this T element) where T : Component
    {
        element.Object.Add(new PeriodicRebinder { PeriodSeconds = 1 });
        return element;
    }

    public static Toggle BindTwoWay(this Toggle toggle, Func<bool> value, Action<bool> set, [CallerArgumentExpression(Value)] string code = "") =>
        toggle.BindTwoWay(new ToggleBooleanBinder(), value, set, code);

    public static Slider BindTwoWay(this Slider slider, Func<float> value, Action<float> set, [CallerArgumentExpression(Value)] string code = "") =>
        slider.BindTwoWay(new SliderBinder(), value, set, code);

    public static TextField BindTwoWay(this TextField field, Func<string?> value, Action<string?> set, [CallerArgumentExpression(Value)] string code = "") =>
        field.BindTwoWay(new InputBinder(), value, set, code);

    public static SmartToggleGroup BindTwoWay(
        this SmartToggleGroup tabs, Func<int> value, Action<int> set, [CallerArgumentExpression(Value)] string code = "") =>
        tabs.BindTwoWay(new SmartToggleGroupIndexBinder(), value, index =>
        {
            // The tab that goes off reports the new index too.
            if (index != value())
                set(index);
        }, code);

    public static T BindTwoWay<T, TValue>(
        this T control, AValueBinder<TValue> binder, Func<TValue> value, Action<TValue> set, [CallerArgumentExpression(Value)] string code = "")
        where T : Component
    {
        control.Object.Add(Connect(binder, code, value, set));
        return control;
    }

    /// <summary>
    /// Fills a row, a column or a grid with one cell for each item: <c>column.BindList(() => Rewards, (LootItem cell, LootDescriptor loot) =>
    /// cell.Init(loot))</c>. Cells are injected and reused, so the setup must set all that they show.
    /// </summary>
    public static CollectionBinder BindList<TCell, TItem>(
        this UiRect container, Func<IEnumerable<TItem>?> value, Action<TCell, TItem> setup, [CallerArgumentExpression(Value)] string code = "")
        where TCell : APropertyBindableBehaviour, new()
    {
        var binder = new CollectionBinder { Container = container, Prefab = UiTemplate.Cell<TCell>() };
        binder.SetupEvent.Wire(cell => setup(cell.Object.Get<TCell>()!, (TItem)cell.Item));
        container.Bind(binder, () => new Collection(value()), code);
        return binder;
    }

    static T Connect<T>(T binder, string code, Delegate getter, Delegate? setter = null) where T : ABinder
    {
        var view = APropertyBindableBehaviour.Building
            ?? throw new InvalidOperationException($"\"{code}\" can only be bound in the Build of a view or a part.");
        binder.Target = view;
        binder.Code = new BoundCode(view.GetType(), code, getter, setter);
        return binder;
    }

    /// <summary>There may be texts in the value, such as the level on an item's card.</summary>
    sealed class ActionBinder<TValue>(Action<TValue> show) : AValueBinder<TValue>, ILocalised
    {
        protected override void Show(TValue value) => show(value);
    }
}
