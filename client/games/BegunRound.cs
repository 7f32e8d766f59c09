using Corvane.Gui;
using Corvane.Story;

namespace Corvane.Games;

/// <summary>The player's last round or race, stored on the device. If the game closes or restarts during it, a message later reports the loss.</summary>
/// <remarks>The river race, The Great Sort and the everyday rounds in the sorting yard each store their own instance.</remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class BegunRound
{
    /// <summary>Whether the round hasn't ended yet.</summary>
    public bool isOpen;

    /// <summary>The event run that the round belongs to. Null for everyday rounds in the sorting yard.</summary>
    public string? run;

    /// <summary>Whether the player had won the previous round. Losing this round then also ends a winning streak.</summary>
    public bool hasStreak;

    public void Begin(string? run = null, bool hasStreak = false)
    {
        isOpen = true;
        this.run = run;
        this.hasStreak = hasStreak;
        LocalStorage.Save();
    }

    public void End()
    {
        if (!isOpen)
            return;
        isOpen = false;
        LocalStorage.Save();
    }

    /// <summary>If the last round was started but never ended, tells the player that it was lost. Completes when the player has closed the message.</summary>
    /// <param name="lostStreak">The message for a lost round that also ended a winning streak. Everyday rounds don't need it.</param>
    /// <param name="run">The current event run, or null for everyday rounds. If the last round belongs to another run, there is no message.</param>
    public async Task ShowLossMessage(Lkey lost, Lkey? lostStreak = null, string? run = null)
    {
        // A message would interrupt the tutorial.
        if (!isOpen || TutorialSystem.active)
            return;
        End();
        if (this.run == run)
            await MessageBoxPopup.ShowMessage(hasStreak ? lostStreak ?? lost : lost);
    }
}
