using Corvane.Modules;

namespace Corvane.Services;

/// <summary>A look of the town has a present for the player.</summary>
public sealed class PlayerSkinRewardNotificationProvider : NotificationProvider
{
    /// <summary>From now until the reminder of one that waits already.</summary>
    public Duration minimalTimeout = Duration.Minutes(30);

    public Lkey<string> message = new();

    /// <summary>The names of the looks whose presents are told of.</summary>
    public string[] skin = [];

    public override IEnumerable<NotificationInfo> Notifications() =>
        from reward in SkinReward.InstanceReadonly.skinRewards.Values
        where reward.HasReward && skin.Contains(reward.NearRewardSkin.name)
        let time = reward.NearRewardTime
        select new NotificationInfo(message[reward.NearRewardSkin.caption.ToString()], time.Passed ? Timestamp.Now + minimalTimeout : time);
}
