namespace Cheats.Widgets;

public sealed class LocalStorageCheats() : BaseCheatWidget(weight: 10)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Clear local storage"))
            Clear().Forget();
    }

    /// <summary>Clears the storage and quits the game, because the game would continue to use the deleted data.</summary>
    async Task Clear()
    {
        UpdateLastUsedWidget();
        LocalStorage.Clear();
        await MobileNative.Alert("Внимание", "Для правильной работы игру нужно перезапустить", "Ладно");
        App.Quit();
    }
}
