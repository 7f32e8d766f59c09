using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Gives the reward for a recent video if the last run ended before the player got it. Nothing is shown.</summary>
public sealed class AdsRewardGetterBehaviour : DefaultAutoScreenJob
{
    public override bool CanProcess() => Profile.current != null;

    public override Task Process() => IronSourceHandler.Instance.TakePendingReward();
}
