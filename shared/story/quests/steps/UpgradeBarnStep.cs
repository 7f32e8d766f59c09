/*
 * Adds one to the step's progress for each storage upgrade event it captures, whatever the event
 * contains.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>A task to enlarge the barn.</summary>
public class UpgradeBarnStep : SimpleQuestStep, IQuestStepCaptureEvent<Inventory.UpgradeStorageEvent>, ILongTermQuestStep
{
    public bool Capture(Inventory.UpgradeStorageEvent data, QuestStepProgress progress)
    {
        progress.progress++;
        return true;
    }
}
