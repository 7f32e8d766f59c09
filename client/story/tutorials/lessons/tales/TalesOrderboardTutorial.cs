using Corvane.Modules;

namespace Corvane.Tutorials;

/// <summary>Orders bring hearts while a tale is told.</summary>
public static class TalesOrderboardTutorial
{
    static readonly Lkey text_1 = "During a tale, orders bring hearts too. It runs on them.";

    /// <summary>The player has met a tale, but doesn't know yet what orders have to do with it.</summary>
    public static bool CanStart => TalesOpenTutorial.Completed && !Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOrderboardTutorial);
}
