using Platform;

namespace Game.Utils.ExtensionMethods;

public static class EnumeratorEx
{
    /// <summary>Runs the steps on a component; none on an inactive object.</summary>
    public static Routine? Wait(this IEnumerator<Wait> routine, Component component) => component.StartRoutine(routine);
}
