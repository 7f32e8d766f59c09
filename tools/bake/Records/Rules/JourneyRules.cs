namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that all tasks of an expedition's quest are available when the quest begins. The logbook would show unavailable tasks as completed.</summary>
static class JourneyRules
{
    public static void Check(Design design)
    {
        foreach (var journey in design.All<ExpeditionData>())
            foreach (var task in journey.elements.OfType<ENodeQuest>())
                foreach (var part in task.subNodes)
                    design.Expect(part.parents.All(parent => IsBefore(parent, task)), journey, $"part {(int)part.fileId} of task {(int)task.fileId} may not be available yet when the task begins");
    }

    static bool IsBefore(NodeComponent node, NodeComponent later) => later.parents.Any(parent => parent == node || IsBefore(node, parent));
}
