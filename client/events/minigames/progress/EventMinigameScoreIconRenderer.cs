/*
 * Shows the score sprite of the current promo in a square of 64.
 */
using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The icon of an event's points.</summary>
public sealed class EventMinigameScoreIconRenderer : PromoBlockRenderer
{
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public EventMinigameScoreIconRenderer()
    {
        Rect.Size = new(64);
        Rect.PreferredWidth = Rect.PreferredHeight = 64;
        Children = [_icon];
    }

    /// <summary>
    /// The cast gives null for a missing promo or one without stage awards, so null then reaches
    /// the image.
    /// </summary>
    protected override void Show(PromoView.Data data) => _icon.Show((data.promo as IPromoStageAwards)?.ScoreSprite);
}
