namespace Corvane.Services;

/// <summary>Live values in a corner of the screen, such as the frame rate. The console has a switch for each display.</summary>
public abstract class StatusDisplay(string name) : IFeaturePart
{
    protected const double UpdateInterval = .5;

    (string Text, bool IsGood) _shown = ("", false);
    double _nextUpdate;

    public string Name => name;

    public bool IsOn { get; set; }

    /// <summary>Updates the values every half second. Must be called in each frame while the display is on, so that displays can count the frames.</summary>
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

    /// <returns>The text to show until the next update, and whether the values are good.</returns>
    protected abstract (string Text, bool IsGood) Read();
}
