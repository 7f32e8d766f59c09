namespace Corvane.Tests;

/// <summary>Counts how often a text has notified it of a change.</summary>
sealed class Listener : ILStringListener
{
    public int Calls { get; private set; }

    public void LstringChange() => Calls++;
}
