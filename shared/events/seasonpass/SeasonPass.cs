namespace Corvane.Modules;

/// <summary>The player's season.</summary>
[ModuleVersion(3)]
public sealed partial class SeasonPass : Module<SeasonPass>
{
    /// <summary>None between seasons.</summary>
    public SeasonPassProgress? progress { get; internal set; }

    /// <summary>The quest may count now. Seasons hold back quests of their own, and have none yet.</summary>
    public bool CanUpdateQuestProgress(QuestProgress quest) => true;
}
