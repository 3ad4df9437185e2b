namespace Platform;

/// <summary>Where the interface takes part in a frame.</summary>
static class InterfaceFrame
{
    /// <summary>Everything back to how it is before the first frame.</summary>
    public static void Reset()
    {
        Interface.Reset();
        Pointers.Reset();
        Keys.Reset();
        Fingers.Reset();
        TypedText.Reset();
        TextField.ResetFocus();
        ScrollView.ResetAll();
        Layout.Reset();
        Screen.Reset();
    }

    /// <summary>Phase 3: what pointers and keys did reaches the elements.</summary>
    public static void Events()
    {
        Screen.Watch();
        Pointers.Run();
        SystemWindow.RunFrame();
        TypedText.Run();
    }

    /// <summary>Phases 9 and 10, after destroyed objects have left: layout runs, scroll views report where they are, layout follows them.</summary>
    public static void Settle()
    {
        Layout.Run();
        ScrollView.ReportAll();
        Layout.Run();
    }
}
