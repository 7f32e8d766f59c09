namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that all tasks of an expedition's quest are available when the quest begins. The logbook would show unavailable ones as completed.</summary>
static class JourneyRules
{
    public static void Check(Design design)
    {
        foreach (var journey in design.All<ExpeditionData>())
            foreach (var quest in journey.elements.OfType<ENodeQuest>())
                foreach (var task in quest.subNodes)
                    design.Expect(task.parents.All(parent => IsBefore(parent, quest)), journey,
                        $"task {(int)task.fileId} of quest {(int)quest.fileId} may not be available yet when the quest begins");
    }

    static bool IsBefore(NodeComponent node, NodeComponent later) => later.parents.Any(parent => parent == node || IsBefore(node, parent));
}
