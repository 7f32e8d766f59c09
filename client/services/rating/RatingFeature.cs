/*
 * Joins the observer, which raises NeedToShow, to the screen, whose Setup clears it again so that
 * one due question isn't asked twice.
 */
using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Services;

/// <summary>Registers the question for a review of the game.</summary>
public sealed class RatingFeature : Feature
{
    /// <summary>
    /// The lambda returns null both when no question is due and when Get finds no observer.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new GlobalComponent(() => new GameSceneRateUsObserver()),
        new AutoScreen(750, () => GameSceneRateUsObserver.Get() is { NeedToShow: true }
            ? ScreenController.Screen<RateUsScreen>().Show().WaitForClose()
            : null) { CanWait = true },
    ];
}
