using Game.UI;
using Platform;

namespace Client.Tests.Ui;

/// <summary>A view whose elements the test gives.</summary>
sealed class Sample(Action<Sample, UiRect> build) : APropertyBindableBehaviour
{
    /// <summary>Built on a canvas, and ready.</summary>
    public static Sample Show(Action<Sample, UiRect> build)
    {
        var view = UiTemplate.Screen("Screen", "Default").AddPart(new Sample(build)).Fill();
        view.MakeBindReadyAndRebindAll();
        return view;
    }

    protected override void Build(UiRect root) => build(this, root);
}
