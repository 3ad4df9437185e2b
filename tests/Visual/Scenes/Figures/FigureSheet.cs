using Platform.Models;

namespace Visual.Scenes;

/// <summary>One figure: large from three sides, and each of its clips as a strip of eight moments, no larger than a battle shows it.</summary>
sealed class FigureSheet(string model) : VisualScene
{
    const int Moments = 8;
    const float LargeHeight = 215, NameWidth = 74, HighestRow = 84;

    public override string Name => $"Figure-{model}";

    public override float PictureAt => 0.02f;

    public override void Build()
    {
        var showcase = new Showcase("#83C458");
        foreach (var (i, yaw) in ((float[])[180, 125, 10]).Index())
            showcase.Put(model, (i + 0.5f) * Showcase.Width / 3, LargeHeight - 32, yaw, Showcase.Fitting(model, 160), "Idle");

        // Clips that only give another a second name show nothing new.
        var clips = ModelBook.Standard.Find(model)!.Clips.Where(clip => clip.Tracks.Length > 0).DistinctBy(clip => clip.Tracks).ToList();
        var (across, down) = ((Showcase.Width - NameWidth) / Moments, MathF.Min((Showcase.Height - LargeHeight - 12) / clips.Count, HighestRow));
        var scale = MathF.Min(Showcase.Fitting(model, MathF.Min(across, down) * 0.9f), 1);
        foreach (var (row, clip) in clips.Index())
        {
            var y = LargeHeight + (row + 0.92f) * down;
            showcase.Write(clip.Name, NameWidth / 2, y - down / 4, NameWidth - 4);
            for (var i = 0; i < Moments; i++)
                showcase.Put(model, NameWidth + (i + 0.5f) * across, y, 150, scale).Show(clip, clip.Length * i / (clip.IsLoop ? Moments : Moments - 1));
        }
    }
}
