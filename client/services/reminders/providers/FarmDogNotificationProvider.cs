namespace Corvane.Services;

/// <summary>Reminds the player when the dog arrives, when the doghouse is ready and when the dog has brought a present.</summary>
[LocalizationPrefix("Misc.FarmDog")]
public sealed class FarmDogNotificationProvider : NotificationProvider
{
    static readonly Lkey UnlockDogFinished = "Somebody has plucked up courage. He would like to meet you.";
    static readonly LFarmDogNameKey DoghouseTimerFinished = "The kennel is ready. [dog] is asleep in it already.";
    static readonly LFarmDogNameKey DailyBonusTimerFinished = "There's a present on the doorstep. [dog] is looking the other way.";

    public override IEnumerable<NotificationInfo> Notifications()
    {
        var dog = FarmDog.InstanceReadonly;
        if (dog.UnlockedDog)
            yield return new(DailyBonusTimerFinished, dog.NextDailyRewardTime(GameTime.timezone));
        if (dog.endTime.IsActive)
            yield return new(dog.UnlockedDog ? DoghouseTimerFinished : UnlockDogFinished, dog.endTime);
    }
}
