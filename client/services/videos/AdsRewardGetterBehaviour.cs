using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Gives quietly what a video had earned when the game ended.</summary>
public sealed class AdsRewardGetterBehaviour : DefaultAutoScreenJob
{
    public override bool CanProcess() => Profile.current != null;

    public override Task Process() => IronSourceHandler.Instance.TakePendingReward();
}
