using Corvane.Gui;
using Corvane.Story;

namespace Corvane.Games;

/// <summary>A round or a race that has begun. The device remembers it until it ends, so that whoever has lost one with the game is told so.</summary>
/// <remarks>Each game derives its own storage of it.</remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class BegunRound
{
    /// <summary>It hasn't ended yet.</summary>
    public bool isOpen;

    /// <summary>The run of the event that it belongs to; null in the yard.</summary>
    public string? run;

    /// <summary>It was worth more because the ones before it were won.</summary>
    public bool hasStreak;

    public void Begin(string? run = null, bool hasStreak = false)
    {
        (isOpen, this.run, this.hasStreak) = (true, run, hasStreak);
        LocalStorage.Save();
    }

    public void End()
    {
        if (!isOpen)
            return;
        isOpen = false;
        LocalStorage.Save();
    }

    /// <summary>The player is back. Ends when they have read what was lost, if anything was.</summary>
    /// <param name="run">As it was begun with.</param>
    /// <param name="lost">What is gone with a round.</param>
    /// <param name="lostStreak">The same with a streak.</param>
    public async Task TellOfLoss(string? run, Lkey lost, Lkey lostStreak)
    {
        // Lessons lead through a round of their own.
        if (!isOpen || TutorialSystem.active)
            return;
        End();
        if (this.run == run)
            await MessageBoxPopup.ShowMessage(hasStreak ? lostStreak : lost);
    }
}
