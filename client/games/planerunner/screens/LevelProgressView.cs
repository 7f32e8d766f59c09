using System.Globalization;

namespace Corvane.Gui.Games;

/// <summary>Shows how much of the track the plane has passed, as a bar and in percent.</summary>
public sealed class LevelProgressView : UIComponent
{
    /// <summary>The smallest progress that the bar shows, from 0 to 1.</summary>
    const float minProgress = .01f;

    static readonly Lkey progressInfoLocale = "Already behind you:";

    readonly Image _plane = Icons.Image("hydroplane1", 120);
    readonly Bar _bar = new(Tone.Sky, 44);
    readonly Label _progressCountText = Lettering.Plain("", 34);
    readonly float _width;

    public LevelProgressView(float width)
    {
        _width = width;
        _plane.Object.Scale = new(-1, 1, 1);
        Rect.Size = new(width, 110);
        var words = new Row { Gap = 12, Align = new(.5f), Children = [Lettering.Sentence("", 28).Localized(progressInfoLocale), _progressCountText] };
        this.Add(_bar.At(0, 0, width, 44), Icons.Image("finishFlag", 112).Around(width + 14, 2), _plane, words.Around(width / 2, 84, width, 50));
    }

    /// <param name="progress">The share of the track that the plane has passed, from 0 to 1.</param>
    public void Setup(float progress)
    {
        progress = MathF.Max(progress, minProgress);
        _bar.Value = progress;
        _plane.Around(_width * progress, 22);
        _progressCountText.Text = progress.ToString("P0", CultureInfo.InvariantCulture);
    }
}
