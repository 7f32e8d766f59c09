namespace Corvane.Services;

/// <summary>Reminds the player when a building on the farm has been built.</summary>
[LocalizationPrefix("Misc.PlayerMap")]
public sealed class PlayerMapNotificationProvider : NotificationProvider
{
    static readonly Lkey<LString> BuildingFinish = "Built: [0]. The ribbon is up, and Ted has no scissors.";

    public override IEnumerable<NotificationInfo> Notifications() =>
        from building in PlayerMap.InstanceReadonly.objects.Values.OfType<PlayerBuilding>()
        where building.stepTime.IsActive
        select new NotificationInfo(BuildingFinish[building.data!.caption], building.stepTime);
}
