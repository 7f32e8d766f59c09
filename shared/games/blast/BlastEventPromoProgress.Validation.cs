namespace Corvane;

// Repairs the progress when the player comes back, because the configuration may have changed or a round may have been interrupted:
// 1. Repair runs whenever the profile is loaded. It only corrects data that would make other code fail.
// 2. If NeedValidate is true after a login, the server calls Validate. That ends an interrupted round and prepares a level that can be played.
public sealed partial class BlastEventPromoProgress
{
    internal override bool NeedValidate => NeedValidateProgress || NeedValidateLevel;

    /// <summary>Whether an interrupted round must be counted as lost. That is only necessary if it ends a streak or changes the level.</summary>
    protected override bool NeedValidateProgress => IsLevelUnfinished && (base.NeedValidateProgress || Data.changeLevelOnFail);

    /// <summary>Whether the player has started the level without winning it. If all goals are reached, the player can still complete the round.</summary>
    bool IsLevelUnfinished => TriesCount >= 1 && blastLevel is not { IsWon: true };

    /// <summary>Whether the level no longer fits the configuration, or is missing although the event has levels.</summary>
    bool NeedValidateLevel => blastLevel == null ? Data.startLevels.Length > 0 : blastLevel.NeedValidate();

    /// <summary>Counts an interrupted round as lost, and repairs the level after a change of the configuration.</summary>
    /// <param name="reconnecting">Whether the player had only lost the connection. The round then continues, so nothing changes.</param>
    public override void Validate(bool reconnecting)
    {
        if (reconnecting)
            return;
        if (NeedValidateProgress)
        {
            base.Validate(reconnecting); // Ends the streak of victories.
            OnLevelFail(CurrentLevelIndex);
        }
        if (blastLevel == null)
            CreateLevel();
        if (blastLevel?.NeedValidate() == true)
            blastLevel.Validate();
        // An interrupted round can't be continued. In the next one, the player may use the event's free continuation if it is still left.
        PrepareFreeRedeem();
    }

    internal override void Repair()
    {
        base.Repair();
        pool ??= new();
        bool isLevelRemoved = blastLevel?.Repair() == false;
        if (isLevelRemoved)
            blastLevel = null;
    }
}
