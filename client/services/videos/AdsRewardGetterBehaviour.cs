using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Gives the reward for a video that the player had watched just before the game ended or the connection was lost. Nothing is shown.</summary>
public sealed class AdsRewardGetterBehaviour : DefaultAutoScreenJob
{
    public override bool CanProcess() => Profile.current != null;

    public override Task Process() => IronSourceHandler.Instance.TakePendingReward();
}
