namespace Visual.Scenes;

/// <summary>The hero with each of her weapons, attacking and running in all directions, half as large again as in a battle.</summary>
sealed class Shooting : VisualScene
{
    const int Directions = 5;

    static readonly (string Weapon, string Hand, string Clip)[] rows =
    [
        ("bow", "holdL", "AttackBowCircle"), ("bow", "holdL", "RunBow"), ("bow", "holdL", "Idle"), ("boomerang", "holdR", "AttackThrowCircle"),
        ("knife", "holdR", "RunThrow"), ("axe", "holdR", "Idle"),
    ];

    public override float PictureAt => 0.2f;

    public override void Build()
    {
        var showcase = new Showcase("#83C458");
        foreach (var (row, (weapon, hand, clip)) in rows.Index())
        {
            var y = (row + 0.78f) * Showcase.Height / rows.Length;
            showcase.Write($"{weapon}: {clip}", Showcase.Width / 2, y + 24, Showcase.Width);
            for (var i = 0; i < Directions; i++)
                Stage.Hand(showcase.Put("hero", (i + 0.5f) * Showcase.Width / Directions, y, i * 360f / Directions, 1.5f, clip), weapon, hand);
        }
    }
}
