namespace Corvane;

// Repairs the progress when the player comes back, because the configuration may have changed or a round may have been interrupted:
// 1. Repair runs whenever the profile is loaded. It only corrects data that would make other code fail.
// 2. If NeedValidate is true after a login, the server calls Validate. That ends an interrupted round and prepares a level that can be played.
public sealed partial class BlastEventPromoProgress
{
    /// <summary>Whether an interrupted round must be counted as lost, or the current level is missing or no longer fits the configuration.</summary>
    internal override bool NeedValidate => base.NeedValidate || (blastLevel?.NeedValidate() ?? Data.startLevels.Length > 0);

    /// <summary>Whether an interrupted round must be counted as lost. That is only necessary if it ends a streak or changes the level.</summary>
    protected override bool NeedValidateProgress
    {
        get
        {
            // If all goals were already reached, the player can still complete the round.
            bool isUnfinished = TriesCount >= 1 && blastLevel is not { IsWon: true };
            return isUnfinished && (base.NeedValidateProgress || Data.changeLevelOnFail);
        }
    }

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
        PrepareFreeRedeem();
        if (blastLevel?.NeedValidate() == true)
            blastLevel.Validate();
    }

    internal override void Repair()
    {
        base.Repair();
        pool ??= new();
        CurrentLevelIndex = Math.Max(CurrentLevelIndex, 0);
        if (blastLevel?.Repair() == false)
            blastLevel = null;
    }
}
