namespace Corvane.Gui.Events;

/// <summary>Shows the score of a game that was won. After a moment, the score is multiplied by the bonus for the player's winning streak.</summary>
/// <remarks>Each mini-game has its own subclass, which arranges the score and the badge that shows the bonus.</remarks>
public abstract class MinigameLevelAwardsScreen : UIScreen, IRewardScreen
{
    /// <summary>How much the score is enlarged during the animation, as a share of its size.</summary>
    const float Swell = .25f;

    /// <summary>The shares of the animation's duration after which the badge with the factor has faded in and after which the final score is reached.</summary>
    const float MarkerTime = .2f, CountTime = .75f;

    static readonly Color startColor = Color.Hex(0xFFF3D6), endColor = Tone.Honey.Light;

    /// <summary>How long the original score is shown before it is multiplied, in seconds.</summary>
    protected virtual float doubleScoreDelay => 2;

    protected virtual float showDoubleScoreDuration => 2;

    protected internal Label scoreTextArea { get; } = Lettering.Outlined("", 124, Palette.Sign.Ink, startColor, .14f);

    protected MultiplierMarkerView multiplierMarkerView { get; } = new();

    /// <summary>Resets the animation. Subclasses call this first in their Setup.</summary>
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
        // The shared logic rounds the score up, too.
        scoreTextArea.Text = $"{(int)MathF.Ceiling(float.Lerp(score, multiplier * score, grown)):N0}";
    }, Ease.Linear).InRealTime();

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;
}
