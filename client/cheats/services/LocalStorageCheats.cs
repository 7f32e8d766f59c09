using Corvane;

namespace Cheats.Widgets;

public sealed class LocalStorageCheats : BaseCheatWidget
{
    public override float Weight => 10;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Clear local storage"))
            Clear().Forget();
    }

    /// <summary>The game still holds records that are no longer in the file.</summary>
    async Task Clear()
    {
        UpdateLastUsedWidget();
        LocalStorage.Clear();
        await MobileNative.Alert("Внимание", "Для правильной работы игру нужно перезапустить", "Ладно");
        App.Quit();
    }
}
