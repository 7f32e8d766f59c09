using System.Numerics;

namespace Corvane;

/// <summary>A goal that is reached when objects on the map are no longer covered by clouds.</summary>
public class ENodeUncoverObject : ExpeditionNode, IENodeWithHint
{
    /// <summary>The maximum number of objects. Profiles store one bit for each of them in an int.</summary>
    const int MostTargets = 31;

    public SceneIdRef[] targets = [];

    /// <summary>Whether all objects must be uncovered. Otherwise, one of them is enough.</summary>
    public bool needUncoverEverything;

    public ScenarioData? onCompleteScenario;

    /// <summary>A bit mask in which the bits of all objects are set.</summary>
    public int AllTargetsMask => (int)((1L << targets.Length) - 1);

    public override Type ProgressType => typeof(ENodeUncoverObjectProgress);
    public override int Total => needUncoverEverything ? targets.Length : 1;

    /// <summary>Returns the objects that are still covered by clouds.</summary>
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

/// <summary>The progress of an <see cref="ENodeUncoverObject"/> goal, stored as a bit mask of the uncovered objects.</summary>
public sealed class ENodeUncoverObjectProgress : ExpeditionNodeProgress<ENodeUncoverObject>
{
    public override int GetProgress() => BitOperations.PopCount((uint)(progress & Data.AllTargetsMask));

    public override void Complete(ref bool completed) => completed = !Data.needUncoverEverything || GetProgress() == Data.targets.Length;

    internal void UpdateProgress(int mask) => progress |= mask;
}
