namespace Corvane.Services;

/// <summary>Reminds the player when a ship returns to the port.</summary>
[LocalizationPrefix("Misc.Cargoport")]
public sealed class CargoPortNotificationProvider : NotificationProvider
{
    static readonly Lkey CargoportFinish = "A ship is home. Eric nodded.";

    public override IEnumerable<NotificationInfo> Notifications() =>
        from ship in Cargoport.InstanceReadonly.ships ?? []
        where ship is { finishTime.IsActive: true }
        select new NotificationInfo(CargoportFinish, ship.finishTime);
}
