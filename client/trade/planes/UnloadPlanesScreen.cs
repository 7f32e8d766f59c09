namespace Corvane.Gui.Trade;

/// <summary>Tells the player that no plane is free, but that one has landed and can be unloaded.</summary>
public sealed class UnloadPlanesScreen : Advice, IScreenSetup<int>
{
    static readonly Lkey Header = "One moment!";
    static readonly Lkey IsHome = "A plane is back, and its cargo is still aboard. Out with it, then off we go!";
    static readonly Lkey Unload = "Unload";

    /// <summary>The index of the plane that has landed.</summary>
    int _index;

    public UnloadPlanesScreen() => SetAdvice(Header, IsHome, Unload, ShowAwards);

    public Task Setup(int index)
    {
        _index = index;
        return Task.CompletedTask;
    }

    void ShowAwards() => ChestScreenHydro.Unload(_index).Forget();
}
