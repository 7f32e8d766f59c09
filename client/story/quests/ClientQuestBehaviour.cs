namespace Corvane.Story;

/// <summary>What a quest does on the player's side.</summary>
public abstract class ClientQuestBehaviour
{
    /// <summary>The player turns to who waits with it.</summary>
    /// <returns>Ends when they are done with it.</returns>
    public virtual Task OnIconClick() => Task.CompletedTask;
}
