namespace Corvane.Gui.Trade;

/// <summary>Tells the player that no plane is free, but that one has landed and can be unloaded.</summary>
public sealed class UnloadPlanesScreen : UIScreen, IScreenSetup<int>
{
    static readonly Lkey Header = "One moment!";
    static readonly Lkey IsHome = "A plane is back, and its cargo is still aboard. Out with it, then off we go!";
    static readonly Lkey Unload = "Unload";

    readonly Advice _advice = new("ivy", 0xF6D08A);
    int _index;

    public UnloadPlanesScreen()
    {
        _advice.Popup.Closing = Close;
        _advice.Show(Header, IsHome, Unload, ShowAwards);
        Children = [_advice];
    }

    public Task Setup(int index)
    {
        _index = index;
        return Task.CompletedTask;
    }

    void ShowAwards()
    {
        Close();
        ChestScreenHydro.Unload(_index).Forget();
    }
}
