using MongoDB.Bson;

namespace Corvane.Modules;

// Corrects the states of tutorials when the player returns: after an interruption, or with a profile from an older version of the game.
public sealed partial class Tutorial
{
    /// <summary>Whether <see cref="Validate"/> has something to do: a tutorial was interrupted, or an old profile lacks the first tutorials.</summary>
    public bool NeedValidate => HasSkippedFirstSteps || tutorials.Any(entry => entry.Value == (int)TutorialState.InProgress);

    /// <summary>Whether the player has reached a higher level without ever seeing the first tutorials, as in old profiles.</summary>
    bool HasSkippedFirstSteps => Inventory.InstanceReadonly.level > 1 && FirstSteps.All(id => GetState(id) == TutorialState.Unseen);

    static IEnumerable<TutorialId> FirstSteps =>
        Enum.GetValues<TutorialId>().Where(id => id is >= TutorialId.FirstStartGreeting and <= TutorialId.FirstStartOrder);

    /// <summary>Resets or aborts tutorials during which the player has left the game. After a lost connection, they continue instead.</summary>
    /// <remarks>Also marks the first tutorials as completed in old profiles, whose players don't need them any more.</remarks>
    public void Validate(bool reconnecting)
    {
        if (reconnecting)
            return;
        if (HasSkippedFirstSteps)
            CompleteFirstSteps();
        foreach (var id in tutorials.Where(entry => entry.Value == (int)TutorialState.InProgress).Select(entry => entry.Key).ToArray())
            SetState(id, TutorialData.Instance.resetOnValidate.Contains(id) ? TutorialState.Seen : TutorialState.Aborted);
    }

    void CompleteFirstSteps()
    {
        foreach (var id in FirstSteps)
            SetState(id, TutorialState.Completed);
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v; // The parameter "version" is the new one.
        // Players see these tutorials again, because they have changed completely since the profile was stored.
        if (storedVersion < 1)
        {
            tutorials.Remove(TutorialId.Blast);
            tutorials.Remove(TutorialId.BlastChest);
        }
        if (storedVersion < 2)
            tutorials.Remove(TutorialId.TalesTipTutorial);
        // The second part of this tutorial is now a tutorial of its own. Players who have seen the old one don't need it, even if the old one was reset.
        if (storedVersion < 3 && GetState(TutorialId.GoldDiggerScoop) is TutorialState.Completed or TutorialState.Seen)
            SetState(TutorialId.GoldDiggerScoopTake, TutorialState.Completed);
    }
}
