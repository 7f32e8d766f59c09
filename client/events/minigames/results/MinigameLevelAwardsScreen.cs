using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Shows the score of a game that was won. After a moment it grows by what the player's streak adds.</summary>
/// <remarks>Each game derives its own, and puts the score and the marker where they belong.</remarks>
public abstract class MinigameLevelAwardsScreen : UIScreen, IRewardScreen
{
    /// <summary>How much larger the score is while it grows.</summary>
    const float Swell = .25f;

    /// <summary>The shares of the time in which the marker comes, and until the score has grown.</summary>
    const float MarkerTime = .2f, CountTime = .75f;

    static readonly Color startColor = Color.Hex(0xFFF3D6), endColor = Tone.Honey.Light;

    /// <summary>Seconds for which the score alone is seen.</summary>
    protected virtual float doubleScoreDelay => 2;

    protected virtual float showDoubleScoreDuration => 2;

    protected internal Label scoreTextArea { get; } = Lettering.Outlined("", 124, Palette.Sign.Ink, startColor, .14f);

    protected MultiplierMarkerView multiplierMarkerView { get; } = new();

    /// <summary>The score as it was played. To be called first when the screen is set up.</summary>
    protected void SetupInternal()
    {
        multiplierMarkerView.Alpha = 0;
        scoreTextArea.Object.Scale = new(1);
        scoreTextArea.Color = startColor;
    }

    protected Tween AnimateMultiplier(int score, float multiplier) => this.Animate(0, 1, showDoubleScoreDuration, p =>
    {
        float swell = MathF.Sin(p * MathF.PI), grown = Math.Clamp(p / CountTime, 0, 1);
        multiplierMarkerView.Alpha = Math.Clamp(p / MarkerTime, 0, 1);
        scoreTextArea.Object.Scale = new(1 + Swell * swell);
        scoreTextArea.Color = Color.Lerp(startColor, endColor, Math.Clamp(p, 0, 1));
        // As the rules count it.
        scoreTextArea.Text = $"{(int)MathF.Ceiling(float.Lerp(score, multiplier * score, grown)):N0}";
    }, Ease.Linear).InRealTime();

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;
}
