namespace Corvane.Services;

/// <summary>Live numbers on the screen, which the console switches on.</summary>
/// <param name="name">Of its switch.</param>
public abstract class StatusDisplay(string name) : IFeaturePart
{
    protected const double UpdateInterval = .5;

    static readonly Color Good = new(.3f, 1, .3f, 1);

    (string Text, bool IsGood) _shown = ("", false);
    double _nextUpdate;

    public string Name => name;

    public bool IsOn { get; set; }

    public void Draw(DebugGui gui)
    {
        Count();
        if (App.Clock.Now >= _nextUpdate && Profile.current != null)
        {
            _shown = Read();
            _nextUpdate = App.Clock.Now + UpdateInterval;
        }
        gui.Text(_shown.Text, _shown.IsGood ? Good : null);
    }

    /// <summary>Called in each frame.</summary>
    protected virtual void Count() { }

    /// <returns>What to show until the next time, and whether all is as it should be.</returns>
    protected abstract (string Text, bool IsGood) Read();
}
