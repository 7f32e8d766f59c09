namespace Corvane.Town;

// Whether the decoration is new to the player: from the moment when it becomes available until the player clicks its lot.
public sealed partial class CityDecorationBehaviour
{
    /// <summary>Ends the subscriptions that wait until the decoration is available. Null if it already was when the lot was spawned.</summary>
    Action? _stopWaiting;

    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);

    /// <summary>Whether the district is unlocked and all requirements for the decoration are met. Once this is true, it stays true.</summary>
    bool IsAvailable => District.Unlocked && !AnyRequirements;

    protected override Task OnSpawn()
    {
        if (!IsAvailable)
        {
            _stopWaiting = PlayerCity.Follow(OnCityChanged) + Inventory.LevelObserver.Follow(OnCityChanged);
            OwnWhileSpawned(_stopWaiting);
        }
        return base.OnSpawn();
    }

    /// <summary>Marks the decoration as new as soon as it is available. Then stops waiting, so that it isn't new again after a click.</summary>
    void OnCityChanged()
    {
        if (!IsAvailable)
            return;
        _stopWaiting?.Invoke();
        MarkUnseen().Forget();
    }

    /// <summary>Stores that the decoration is new, and shows the bubble.</summary>
    async Task MarkUnseen()
    {
        if (IsBuilt || IsUnseen)
            return;
        await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = true };
        ShowBubble();
    }
}
