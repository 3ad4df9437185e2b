namespace Platform;

/// <summary>Lists of all enabled components of a kind: renderers, cameras, colliders.</summary>
static class Registry
{
    /// <summary>Puts a component on the list when it has begun to run and takes it off when it has ended.</summary>
    public static void Change<T>(List<T> all, T component) where T : Component
    {
        if (component.Running)
        {
            component.Slot = all.Count;
            all.Add(component);
            return;
        }

        var last = all[^1];
        all[component.Slot] = last;
        last.Slot = component.Slot;
        all.RemoveAt(all.Count - 1);
    }
}
