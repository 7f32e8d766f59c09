using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Brings the bureau's next series of orders in time, and shows what was won there.</summary>
public sealed class GameSceneBureau : WorldComponent<GameSceneBureau>
{
    Timer? _timer;

    /// <summary>A series or the pause after it is over.</summary>
    public readonly record struct TimerComplete : EventManager.IEvent;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(ArchitectureBureau.Follow(TryStartTimer));
        Own(() => _timer?.Stop());
    }

    /// <summary>The player sees what a chest held: a new decoration in the town, or what they get in its place.</summary>
    /// <param name="awards">One of them is a decoration.</param>
    /// <returns>False when the player had it already.</returns>
    public static bool OpenSurpriseDecorChest(IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var rewards = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        bool isDuplicate = decoration.index != 0;
        if (!isDuplicate && GameScenePlayerCity.Get()?.GetSlot(decoration.itemId) is SurpriseDecorBehaviour place)
        {
            place.ShowUpgrade(rewards).Forget();
            return true;
        }
        rewards.Dispose();
        if (isDuplicate)
            DropSystem.Drop(rewards.items, WorldController.Instance!.CameraController.WorldFocus);
        return !isDuplicate;
    }

    /// <summary>Opens a chest that waits in the wallet.</summary>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.pendingChests.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        OpenSurpriseDecorChest([.. response.rewards ?? []]);
    }

    void TryStartTimer()
    {
        _timer?.Stop();
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (!bureau.endTime.IsNull)
            _timer = Timer.SetTimeout(() => OnTimer().Forget(), bureau.IsCooldown ? bureau.CooldownTime : bureau.endTime);
    }

    async Task OnTimer()
    {
        if (ArchitectureBureau.InstanceReadonly.CooldownPassed)
            await new ArchitectureBureau.Update();
        else
            TryStartTimer();
        EventManager.Instance.Dispatch(new TimerComplete());
    }
}
