namespace Visual.Scenes;

/// <summary>All figures side by side, as large as a battle shows them.</summary>
sealed class Cast : VisualScene
{
    public override void Build()
    {
        var showcase = new Showcase("#83C458");
        var top = showcase.PutRows([.. Roster.Heroes, .. Roster.Monsters, .. Roster.Hazards, .. Roster.Characters], 6, 8, 103, Put);
        showcase.PutRows(Roster.Bosses, 2, top - 6, 168, (boss, x, y) => Put(boss, x, y - 14));

        void Put(string model, float x, float y) => showcase.Put(model, x, y, 168, clip: "Idle");
    }
}
