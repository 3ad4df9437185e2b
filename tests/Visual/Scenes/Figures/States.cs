/*
 * Shows one sample per material state in a labelled grid. A table maps each state's name to an
 * action that sets material properties; Build puts three figures per name and runs the action on
 * the material of each.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>What materials can make of a figure: hit, frozen, burning and the rest, large and as a battle shows it.</summary>
sealed class States : VisualScene
{
    /// <summary>What the views set for a flash and for a shield that is up.</summary>
    const float RimStrength = 0.62f, ShieldUp = -2;

    /// <summary>
    /// The key is both the label under the sample and the way back to its action, so a new entry
    /// shows up without a change in Build.
    /// </summary>
    static readonly Dictionary<string, Action<Material>> states = new()
    {
        ["plain"] = _ => { },
        ["hit"] = material => Flash(material, Colour.White),
        ["chilled"] = material => Flash(material, new Colour(0, 1, 1, 1)),
        ["frozen"] = material => material.Set("_Frozen", 1),
        ["burning"] = material => material.Set("_Burning", 1),
        ["poisoned"] = material => material.Set("_Poisoned", 1),
        ["shielded"] = material => material.Set("_Shield", ShieldUp),
        ["grey"] = material => material.Set("_EffectAmount", 1),
        ["tinted"] = material => material.Set("_Color", Colour.Parse("#FFB080")),
        ["dissolving"] = material => material.Set("_Dissolve", 0.42f),
        ["faint"] = material => material.Set("_Color", Colour.White.Fade(0.45f)),
    };

    public override void Build()
    {
        var showcase = new Showcase("#83C458");
        // Eleven states and the bubble make four rows of three, 944 of the 960 pixels.
        showcase.PutRows([.. states.Keys, "in a bubble"], 3, 0, 236, (state, x, y) =>
        {
            // The bubble is the one name without an entry: it needs a second model around the
            // figure, not a changed material, and returns before set, which is null here.
            if (!states.TryGetValue(state, out var set))
            {
                showcase.Put("archer", x, y - 20, 168, 1.6f, "Idle");
                // The chained assignment gives the new Material, not the renderer, so the next
                // line sets the shield on it.
                var bubble = showcase.Put("shield-bubble", x, y - 20, 0, 1.6f).Material = new Material("Shield");
                bubble.Set("_Shield", ShieldUp);
                return;
            }
            set(showcase.Put("archer", x - 30, y - 4, 168, 2, "Idle").Material);
            set(showcase.Put("plumdrop", x + 55, y - 4, 180, 1, "Idle").Material);
            set(showcase.Put("rattleshot", x + 55, y - 70, 180, 1, "Idle").Material);
        });
    }

    static void Flash(Material material, Colour colour)
    {
        material.Set("_RimColor", colour);
        material.Set("_RimScale", RimStrength);
    }
}
