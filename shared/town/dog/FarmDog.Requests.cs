using System.Globalization;

namespace Corvane.Modules;

// The requests with which the player lets the dog arrive, names it and finishes its doghouse. The timer endTime runs twice: until the dog can arrive, and then
// until the doghouse can be finished.
public sealed partial class FarmDog
{
    /// <summary>Lets the dog arrive when its timer has ended, and begins the construction of its doghouse.</summary>
    /// <remarks>The construction can't begin later, so the doghouse's lot must be unlocked before the dog arrives.</remarks>
    public sealed class UnlockDog : Request
    {
        protected override void Process(FarmDog module)
        {
            if (module.UnlockedDog)
                Fail("Farm dog is already unlocked");
            if (!module.CanUnlockDogNow)
                Fail("Cannot unlock Farm Dog. Unlock timer is null or not passed.");
            module.endTime = Timestamp.Null;
            // Profiles from older versions may have a doghouse before the dog has arrived.
            bool hasDoghouse = DoghouseSlot(PlayerCity.InstanceReadonly) is { IsBuilt: true };
            module.state = hasDoghouse ? FarmDogState.DoghouseBuilt : FarmDogState.DogUnlocked;
            // CanStartDoghouseBuild depends on the state and the timer, which were set above.
            if (module.CanStartDoghouseBuild)
                module.endTime = Timestamp.Now + FarmDogData.Instance.doghouseBuildTime;
            AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.DogUnlocked).ServerTrack();
        }
    }

    /// <summary>Gives the dog a name. An empty name changes nothing, so that the dog keeps its previous one.</summary>
    public sealed class SetName : Request
    {
        public string? newName;

        protected override void Process(FarmDog module)
        {
            if (!module.UnlockedDog)
                Fail("Cannot set Farm Dog name. Dog is not unlocked yet");
            if (string.IsNullOrWhiteSpace(newName))
                return;
            // Uses the invariant culture, so that client and server get the same result on machines with different languages.
            module.dogName = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(newName.ToLowerInvariant()).Trim();
        }
    }

    /// <summary>Finishes the ordinary doghouse when its timer has ended. A premium doghouse needs no request, because its purchase builds it.</summary>
    public sealed class BuildDefaultDoghouse : Request
    {
        protected override void Process(FarmDog module)
        {
            if (!module.UnlockedDog)
                Fail("Cannot build doghouse while dog is not unlocked");
            if (module.BuiltAnyDoghouse)
                Fail("Cannot build default doghouse. A doghouse is already built");
            if (!module.TimerPassed)
                Fail("Cannot build default doghouse. Built time is not passed yet");
            var slot = DoghouseSlot(PlayerCity.Instance)!;
            if (slot.IsBuilt)
                Fail("Doghouse slot is already built");
            slot.BuildInitial(1);
            module.state = FarmDogState.DoghouseBuilt;
            module.endTime = Timestamp.Null;
        }
    }

    /// <summary>Gives the player the reward for the first doghouse, ordinary or premium. There is only one such reward.</summary>
    public sealed class TryClaimDefaultDoghouseReward : Request<Inventory.RewardsResponse>
    {
        protected override void Process(FarmDog module, Inventory.RewardsResponse response)
        {
            if (!module.CanClaimDoghouseReward)
                Fail("Cannot claim reward for doghouse");
            Inventory.Instance.Award(FarmDogData.Instance.doghouseReward, checkStorage: false, TransactionSource.BuildDoghouseReward);
            module.claimedDoghouseReward = true;
            AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.GotDogHouseReward).ServerTrack();
        }
    }
}
