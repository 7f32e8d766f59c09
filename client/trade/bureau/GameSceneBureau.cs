using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Starts the bureau's series of orders when they are due, and opens chests with decorations.</summary>
public sealed class GameSceneBureau : WorldComponent<GameSceneBureau>
{
    Timer? _timer;

    /// <summary>The event that is dispatched when a series of orders, or the pause after it, has ended, and when the first series has started.</summary>
    public readonly record struct TimerComplete : EventManager.IEvent;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(ArchitectureBureau.Follow(TryStartTimer));
        Own(PlayerCity.Follow(TryBegin));
        Own(() => _timer?.Stop());
    }

    /// <inheritdoc cref="OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data, ArchitectureBureauScreen)"/>
    /// <param name="chest">The chest.</param>
    /// <param name="awards">The contents of the chest. They must include a decoration.</param>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var rewards = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        // The server gives decorations that the player already has an index other than 0.
        bool isDuplicate = decoration.index != 0;
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, isDuplicate, rewards), below: null);
    }

    /// <summary>Lets the player open a chest, then shows the new decoration in the town. If the player already has it, gives a compensation instead.</summary>
    /// <param name="data">The chest and its contents.</param>
    /// <param name="below">The screen in which the chest was bought, or null.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        using (data.rewardFakeStack)
        {
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(data).WaitForClose();
            if (!data.duplicate)
            {
                ShowInTown(data);
                return true;
            }
        }
        DropCompensation(data.rewardFakeStack.items, below);
        return false;
    }

    /// <summary>Opens a chest that the player has received earlier.</summary>
    /// <remarks>Does nothing if that isn't possible yet, for example because the town has no space for a decoration.</remarks>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.ChestsToOpen.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        await OpenSurpriseDecorChest(chest, [.. response.rewards ?? []]);
    }

    static void ShowInTown(ArchitectureBureauAwardScreen.Data data)
    {
        // The counters must not include the rewards before the player has seen the decoration.
        if (GameScenePlayerCity.Get()?.GetSlot(data.decorData.itemId) is SurpriseDecorBehaviour decoration)
            decoration.ShowUpgrade(new FakeStack(data.rewardFakeStack.items).Fly()).Forget();
    }

    static void DropCompensation(ItemStack[] items, ArchitectureBureauScreen? screen)
    {
        if (screen != null)
            DropSystem.Drop(items, screen.Rect.ScreenAt(.5f, .5f), screen);
        else
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }

    /// <summary>Waits for the end of the current series of orders, or of the pause after it.</summary>
    void TryStartTimer()
    {
        _timer?.Stop();
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (!bureau.endTime.IsNull)
            _timer = Timer.SetTimeout(() => OnTimer().Forget(), bureau.IsCooldown ? bureau.CooldownTime : bureau.endTime);
    }

    /// <summary>Starts the first series of orders if the player has the bureau, but its construction didn't start one.</summary>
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
            // The series has ended. The next one starts after a pause.
            TryStartTimer();
        EventManager.Instance.Dispatch(new TimerComplete());
    }
}
