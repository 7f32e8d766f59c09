namespace Corvane.Services;

/// <summary>Reminds the player of rewards that some skins of buildings give.</summary>
public sealed class PlayerSkinRewardNotificationProvider : NotificationProvider
{
    /// <summary>The time until the reminder of a reward that is already available.</summary>
    public Duration minimalTimeout = Duration.Minutes(30);

    public Lkey<string> message = new();

    /// <summary>The names of the skins for which there are reminders.</summary>
    public string[] skin = [];

    public override IEnumerable<NotificationInfo> Notifications() =>
        from reward in SkinReward.InstanceReadonly.skinRewards.Values
        where reward.HasReward && skin.Contains(reward.NearRewardSkin.name)
        let time = reward.NearRewardTime
        select new NotificationInfo(message[reward.NearRewardSkin.caption.ToString()], time.Passed ? Timestamp.Now + minimalTimeout : time);
}
