using System.Globalization;

namespace Corvane.Gui.Games;

/// <summary>Shows how much of the track the plane has passed, as a bar and in percent. A small plane on the bar flies to a finish flag.</summary>
public sealed class LevelProgressView : UIComponent
{
    /// <summary>The smallest progress that is shown, from 0 to 1. Even a race that has just begun shows 1 %.</summary>
    const float minProgress = .01f;

    static readonly Lkey progressInfoLocale = "Already behind you:";

    readonly Image _plane = Icons.Image("hydroplane1", 120);
    readonly Bar _bar = new(Tone.Sky, 44);
    readonly Label _progressCountText = Lettering.Plain("", 34);

    public LevelProgressView(float width)
    {
        // The plane in the picture flies to the left.
        _plane.Object.Scale = new(-1, 1, 1);
        _bar.Add(Icons.Image("finishFlag", 112).On(Anchor.TopRight, -14, 2), _plane);
        var words = new Row { Gap = 12, Align = new(.5f), Children = [Lettering.Sentence("", 28).Localized(progressInfoLocale), _progressCountText] };
        Children = [_bar.Sized(width, 44).In(Anchor.TopLeft), words.Sized(width, 50).On(Anchor.Top, y: 84)];
        this.Sized(width, 110);
    }

    /// <param name="progress">The share of the track that the plane has passed, from 0 to 1.</param>
    public void Setup(float progress)
    {
        progress = MathF.Max(progress, minProgress);
        _bar.Value = progress;
        _plane.On(Anchor.At(progress, .5f));
        _progressCountText.Text = progress.ToString("P0", CultureInfo.InvariantCulture);
    }
}
