namespace Corvane.Services;

/// <summary>Live numbers on the screen, which the console switches on.</summary>
/// <param name="name">Of its switch.</param>
public abstract class StatusDisplay(string name) : IFeaturePart
{
    protected const double UpdateInterval = .5;

    (string Text, bool IsGood) _shown = ("", false);
    double _nextUpdate;

    public string Name => name;

    public bool IsOn { get; set; }

    /// <summary>To be called in each frame.</summary>
    /// <returns>What to show, and whether all is as it should be.</returns>
    public (string Text, bool IsGood) Show()
    {
        Count();
        if (App.Clock.Now >= _nextUpdate && Profile.current is ClientProfile { initialized: true })
        {
            _shown = Read();
            _nextUpdate = App.Clock.Now + UpdateInterval;
        }
        return _shown;
    }

    protected virtual void Count() { }

    /// <returns>What to show until the next time.</returns>
    protected abstract (string Text, bool IsGood) Read();
}
