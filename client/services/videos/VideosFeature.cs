/*
 * Supplies the handler with NewsreelVideos at login and puts the offer button on the HUD.
 */
using Corvane.Gui.Services;
using Corvane.Gui.Shell;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers rewarded videos.</summary>
public sealed class VideosFeature : Feature
{
    /// <summary>
    /// The lambda looks up Instance when the step runs, so a restarted game initialises its new
    /// handler.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new LoginStep(200, () => IronSourceHandler.Instance.Initialize(new NewsreelVideos())),
        new LoginStep(210, () => AutoScreenSystem.AddJob(new AdsRewardGetterBehaviour())),
        new HudPart(HudArea.Events, 620, () => new RewardVideoButton()),
    ];
}
