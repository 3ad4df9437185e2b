/*
 * Lays the Roster's groups out on a Showcase, each starting from the y that PutRows returned for
 * the one before; the local Put gives them the same angle and the Idle clip.
 */
namespace Visual.Scenes;

/// <summary>All figures side by side, as large as a battle shows them.</summary>
sealed class Cast : VisualScene
{
    public override void Build()
    {
        var showcase = new Showcase("#83C458");
        var top = showcase.PutRows([.. Roster.Heroes, .. Roster.Monsters], 6, 4, 104, Put);
        top = showcase.PutRows(Roster.Hazards, 5, top, 78, (hazard, x, y) => Put(hazard, x, y - 8));
        top = showcase.PutRows(Roster.Characters, 5, top, 114, Put);
        showcase.PutRows(Roster.Bosses, 2, top - 6, 176, (boss, x, y) => Put(boss, x, y - 8));

        void Put(string model, float x, float y) => showcase.Put(model, x, y, 168, clip: "Idle");
    }
}
