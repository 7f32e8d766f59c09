namespace Cheats.Widgets;

/// <summary>Deletes what the game has stored on this device, such as which messages the player has seen. The player's profile stays.</summary>
public sealed class LocalStorageCheats() : BaseCheatWidget(weight: 10)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (CheatButton(gui, "Clear local storage"))
            Clear().Forget();
    }

    /// <summary>Clears the storage and quits the game, because the game would continue to use the deleted data.</summary>
    static async Task Clear()
    {
        LocalStorage.Clear();
        // In English: "Attention", "To work correctly, the game must be restarted", "All right".
        await MobileNative.Alert("Внимание", "Для правильной работы игру нужно перезапустить", "Ладно");
        App.Quit();
    }
}
