/*
 * Represents entry to a map as a goal that can't be completed by progress. CanComplete refuses it,
 * and the class that ProgressType selects fails any request that calls Complete.
 */
namespace Corvane;

/// <summary>A goal that gives the player access to a map. The goal is completed when the player enters the map.</summary>
public class ENodeSceneAccess : ExpeditionNode, IENodeHidden
{
    public ExpeditionSceneData? scene;
    public bool hideIfSubtask = true;

    public override string? editorDescription => AnalyticsCaption;
    public override string AnalyticsCaption => $"Доступ к локации <b>{scene?.sceneName}</b>";
    public override Type ProgressType => typeof(NeverCompleteNodeProgress);
    public override int Total => 0;

    bool IENodeHidden.HideIfSubtask => hideIfSubtask;

    /// <summary>
    /// Without this override, the inherited check would pass at once, because a progress of 0
    /// already reaches the Total of 0.
    /// </summary>
    public override bool CanComplete(ExpeditionNodeProgress? progress) => false;

    public override bool Validate(out string? error)
    {
        if (scene is null)
            return Fail("Не указана локация", out error);
        // Each map may have only one such goal per expedition; the goal skips itself in the
        // comparison.
        if (owner.AllSceneNodes.Any(other => other != this && other.scene!.Equals(scene)))
            return Fail("Локация дублируется в другой ноде", out error);
        return base.Validate(out error);
    }
}

public sealed class NeverCompleteNodeProgress : ExpeditionNodeProgress
{
    public override void Complete(ref bool completed) => RequestBase.Fail("Can't complete node " + data.displayName, data.ItemId, data.fileId);
}
