using System.Numerics;
using Platform;

namespace Game.UI.Components;

/// <summary>The life bar that follows a unit. The hero's is larger and green, and shows her health as a number and as segments.</summary>
public sealed class HealthComponent : UIBarComponent, ILateUpdate
{
    /// <summary>Health in a segment.</summary>
    const int StepLines = 200;

    const int MaxDividers = 4;

    /// <summary>Above the unit as the camera sees it, in cells: far figures are smaller, and their bars come down with their heads.</summary>
    const float HeroHeight = 1.85f, EnemyHeight = 1.2f;

    /// <summary>How far from its middle a shot makes the bar faint, in canvas units. It fades at once, since shots are fast, and comes back slowly.</summary>
    const float ThreatAcross = 120, ThreatAbove = 130, ThreatBelow = 40, FaintAlpha = 0.3f, ReturnSeconds = 0.4f;

    readonly List<UiRect> dividers = [];
    Label count = null!;
    CanvasGroup fading = null!;
    Transform? target;
    Camera? worldCamera;

    public bool IsPlayer { get; private set; }

    /// <summary>The hero's bar must not hide these shots while they fly towards her. Those of her pets are among them, but fly away from her.</summary>
    public List<Transform> Threats { get; set; } = [];

    /// <param name="showLines">True for the hero.</param>
    public void Init(Lifetime lifetime, Transform target, Camera worldCamera, int total, int current, bool showLines)
    {
        Init(lifetime, total, current);
        this.target = target;
        this.worldCamera = worldCamera;
        IsPlayer = count.Object.Active = showLines;
        ((UiRect)Transform).Anchor(Alignment.Centre, 0, 0, showLines ? 150 : 84, showLines ? 32 : 20);
        Bar.Filled.Object.Get<Image>()!.Sprite = Sprite.Of(showLines ? "bar/fill-green" : "bar/fill-red");
        LateUpdate();
        if (!showLines)
            return;

        OnValueChange.Subscribe(lifetime, _ => ChangeText());
        OnMaxValueChange.Subscribe(lifetime, _ => CheckLines());
        ChangeText();
        CheckLines();
    }

    public void ChangeHealth(int health) => Current = health;

    public void OnCustomHealthChanged(int current, int total)
    {
        if (total != Max)
            Max = total;
        Current = current;
    }

    public void Destroy() => Scene.Destroy(Object);

    public void LateUpdate()
    {
        if (target.Live() == null || worldCamera.Live() == null || Transform.Parent is not UiRect layer)
            return;

        var middle = Place(target!.Position + worldCamera!.Transform.Up * (IsPlayer ? HeroHeight : EnemyHeight));
        ((UiRect)Transform).Anchored = middle;
        if (fading.Alpha < 1)
            fading.Alpha = MathF.Min(1, fading.Alpha + Clock.RealFrameTime / ReturnSeconds);
        foreach (var threat in Threats)
            if (Vector3.Dot(threat.Forward, target.Position - threat.Position) > 0
                && Place(threat.Position) - middle is { X: > -ThreatAcross and < ThreatAcross, Y: > -ThreatBelow and < ThreatAbove })
                fading.Alpha = FaintAlpha;

        Vector2 Place(Vector3 inWorld)
        {
            var pixel = worldCamera!.ToScreen(inWorld);
            return layer.FromScreen(new(pixel.X, pixel.Y));
        }
    }

    protected override void Build(UiRect root)
    {
        base.Build(root);
        fading = root.Object.Add<CanvasGroup>();
        ((UiRect)Bar.Filled.Parent!).Fill(3, 3, 3, 3);
        for (var i = 0; i < MaxDividers; i++)
        {
            dividers.Add(root.AddPicture("bar/divider").Anchor(Alignment.Centre, 0, 0, 4, 24).Rect);
            dividers[i].Object.Active = false;
        }

        count = root.AddText("", Theme.Label).AlongTop(-32, 44, margin: -30);
    }

    void ChangeText() => count.Text = Current == 0 ? "" : $"{Current}";

    void CheckLines()
    {
        var shown = Math.Clamp((int)MathF.Round((float)Max / StepLines) - 1, 0, MaxDividers);
        foreach (var (index, divider) in dividers.Index())
        {
            divider.Object.Active = index < shown;
            divider.AnchorMin = divider.AnchorMax = new((index + 1f) / (shown + 1), 0.5f);
        }
    }
}
