namespace Cheats.Widgets;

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
        await MobileNative.Alert("Внимание", "Для правильной работы игру нужно перезапустить", "Ладно");
        App.Quit();
    }
}
