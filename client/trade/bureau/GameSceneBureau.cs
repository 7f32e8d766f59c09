using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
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
        Own(PlayerCity.Follow(TryBegin));
        Own(() => _timer?.Stop());
    }

    /// <inheritdoc cref="OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data, ArchitectureBureauScreen)"/>
    /// <param name="chest">The case.</param>
    /// <param name="awards">What was in it. One of them is a decoration.</param>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var rewards = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, duplicate: decoration.index != 0, rewards), below: null);
    }

    /// <summary>The player opens a case and sees what it held: a new decoration in the town, or what they get in its place.</summary>
    /// <param name="data">What is in the case.</param>
    /// <param name="below">Where it was bought.</param>
    /// <returns>False when the player had the decoration already.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        var rewards = data.rewardFakeStack;
        try
        {
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(data).WaitForClose();
            if (!data.duplicate && GameScenePlayerCity.Get()?.GetSlot(data.decorData.itemId) is SurpriseDecorBehaviour place)
            {
                // It holds the rewards back until the player sees it.
                place.ShowUpgrade(new FakeStack(rewards.items).Fly()).Forget();
                return true;
            }
        }
        finally
        {
            rewards.Dispose();
        }
        if (!data.duplicate)
            return true;
        if (below != null)
            DropSystem.Drop(rewards.items, below.Rect.ScreenAt(.5f, .5f), below);
        else
            DropSystem.Drop(rewards.items, WorldController.Instance!.CameraController.WorldFocus);
        return false;
    }

    /// <summary>Opens a chest that waits in the wallet. One that has no decoration for the player yet stays there.</summary>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.ChestsToOpen.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        await OpenSurpriseDecorChest(chest, [.. response.rewards ?? []]);
    }

    void TryStartTimer()
    {
        _timer?.Stop();
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (!bureau.endTime.IsNull)
            _timer = Timer.SetTimeout(() => OnTimer().Forget(), bureau.IsCooldown ? bureau.CooldownTime : bureau.endTime);
    }

    /// <summary>The building may have come to the player without their building it.</summary>
    void TryBegin()
    {
        if (ArchitectureBureau.InstanceReadonly is { endTime.IsNull: true, NeedValidate: true })
            OnTimer().Forget();
    }

    async Task OnTimer()
    {
        await Connection.WaitForPlayer();
        if (IsDestroyed || Profile.current == null)
            return;
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (bureau.NeedValidate)
            await new ArchitectureBureau.Update();
        else if (!bureau.CooldownPassed)
            TryStartTimer();
        EventManager.Instance.Dispatch(new TimerComplete());
    }
}
