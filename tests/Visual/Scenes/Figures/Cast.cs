namespace Visual.Scenes;

/// <summary>All figures side by side, as large as a battle shows them.</summary>
sealed class Cast : VisualScene
{
    public override void Build()
    {
        var showcase = new Showcase("#83C458");
        var top = showcase.PutRows([.. Roster.Heroes, .. Roster.Monsters, .. Roster.Characters, .. Roster.Hazards], 6, 4, 104, Put);
        showcase.PutRows(Roster.Bosses, 2, top - 16, 172, (boss, x, y) => Put(boss, x, y - 6));

        void Put(string model, float x, float y) => showcase.Put(model, x, y, 168, clip: "Idle");
    }
}
