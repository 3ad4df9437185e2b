using Platform;

namespace Game.UI;

/// <summary>Offered to templates: for a slider with a plus and a minus button.</summary>
public static class IncreasableSlider
{
    extension(Slider slider)
    {
        /// <summary>The value; 1 where there is nothing to choose.</summary>
        public float Count => slider.Minimum == slider.Maximum ? 1 : slider.Value;

        public void Increase() => slider.Value = slider.Count + 1;

        public void Decrease() => slider.Value = slider.Count - 1;
    }
}
