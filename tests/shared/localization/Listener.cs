namespace Corvane.Tests;

/// <summary>Counts how often it is told of a change.</summary>
sealed class Listener : ILStringListener
{
    public int Calls { get; private set; }

    public void LstringChange() => Calls++;
}
