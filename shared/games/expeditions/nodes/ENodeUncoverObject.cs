using System.Numerics;

namespace Corvane;

/// <summary>Things that the clouds must set free.</summary>
public class ENodeUncoverObject : ExpeditionNode, IENodeWithHint
{
    /// <summary>A profile keeps one bit for each.</summary>
    const int MostTargets = 31;

    public SceneIdRef[] targets = [];

    /// <summary>All of them, not just any.</summary>
    public bool needUncoverEverything;

    public ScenarioData? onCompleteScenario;

    /// <summary>One bit for each target.</summary>
    public int AllTargetsMask => (int)((1L << targets.Length) - 1);

    public override Type ProgressType => typeof(ENodeUncoverObjectProgress);
    public override int Total => needUncoverEverything ? targets.Length : 1;

    /// <summary>Those that are still covered.</summary>
    public IEnumerable<SceneIdRef> GetHintTargets()
    {
        Modules.Expeditions.InstanceReadonly.GetNodeState(this, out var progress);
        int uncovered = progress?.progress ?? 0;
        return targets.Where((_, index) => (uncovered & 1 << index) == 0);
    }

    public override bool Validate(out string? error) =>
        targets.Length == 0 ? Fail("Не заданы объекты", out error)
        : targets.Length > MostTargets ? Fail("Превышен лимит в 31 объект", out error)
        : targets.Distinct().Count() < targets.Length ? Fail("Объекты в списке повторяются", out error)
        : base.Validate(out error);
}

/// <summary>Its progress is a mask: one bit for each target that is uncovered.</summary>
public sealed class ENodeUncoverObjectProgress : ExpeditionNodeProgress<ENodeUncoverObject>
{
    public override int GetProgress() => BitOperations.PopCount((uint)(progress & Data.AllTargetsMask));

    public override void Complete(ref bool completed) => completed = !Data.needUncoverEverything || GetProgress() == Data.targets.Length;

    internal void UpdateProgress(int mask) => progress |= mask;
}
