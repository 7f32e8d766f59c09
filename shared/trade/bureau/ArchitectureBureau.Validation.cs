namespace Corvane.Modules;

// Repairs the bureau when the profile is loaded, and starts the next series of orders if it is due.
// The attribute makes the server load the bureau at login. Otherwise, it could do so during a request and start a series that the client can't predict.
[InitModule]
public sealed partial class ArchitectureBureau : IModuleValidate
{
    /// <summary>The highest possible number of orders in a series. Higher numbers in damaged profiles are reduced to it.</summary>
    const int LongestSeries = 50;

    /// <summary>Whether a new series is due. <see cref="Validate"/> starts it.</summary>
    public bool NeedValidate => (endTime.IsNull || CooldownPassed) && BureauStands;

    public void Validate(bool reconnecting)
    {
        if (NeedValidate)
            Restart();
    }

    public override void Deserialize(SerializeMode mode)
    {
        completed = Math.Clamp(completed, 0, LongestSeries);
        targetCount = Math.Clamp(targetCount, 0, LongestSeries);
        usedItems ??= [];
        messages ??= new();
        // An update can remove items from the game. An order that contains them could never be completed.
        usedItems.RemoveAll(item => item is null);
        if (order != null && (DroppedContent.IsInCost(order.required) || DroppedContent.IsIn(order.award)))
            order = null;
        if (mode == SerializeMode.Server)
            ValidateOnLoad();
    }

    /// <summary>Starts a new series if one is due, and replaces a missing order. Called when a server loads the profile.</summary>
    void ValidateOnLoad()
    {
        // A completed series ends at the moment of its completion. If that is in the future, the device's clock was ahead, and the series ends now.
        bool isCompleted = targetCount > 0 && completed >= targetCount;
        if (isCompleted)
            endTime = Timestamp.Min(endTime, Timestamp.Now);
        try
        {
            Validate(reconnecting: false);
            if (order == null && endTime.IsActive)
                order = GenerateOrder(completed);
        }
        catch (AssertionException failure)
        {
            // A mistake in the configuration must not prevent the login. The previous order is removed, so that the player can't complete it again.
            Logger.Current.LogException(failure);
            order = null;
        }
    }
}
