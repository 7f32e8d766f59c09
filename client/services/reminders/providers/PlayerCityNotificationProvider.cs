namespace Corvane.Services;

/// <summary>Reminds the player when a building in the town has been built or upgraded.</summary>
[LocalizationPrefix("Misc.PlayerCity")]
public sealed class PlayerCityNotificationProvider : NotificationProvider
{
    static readonly Lkey<LString> BuildingFinish = "Finished in town: [0]. Meylin has ticked it off.";

    public override IEnumerable<NotificationInfo> Notifications() =>
        from building in PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>()
        where building.stepTime.IsActive
        select new NotificationInfo(BuildingFinish[building.data!.caption], building.stepTime);
}
