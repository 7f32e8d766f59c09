namespace Corvane.Gui.Games;

/// <summary>Shows the progress on an expedition without an event. The stages on the river map are the landmarks that the player can build.</summary>
static class ExpeditionLandmarks
{
    public static void ShowLandmarks(this RiverMap map, ExpeditionData expedition)
    {
        RiverMap.Stage[] stages =
            [.. expedition.LandmarkNodes.Select(node => new RiverMap.Stage(IsReached: Expeditions.InstanceReadonly.IsNodeCompleted(node)))];
        float reached = stages.Count(stage => stage.IsReached);
        map.Show(reached / Math.Max(1, stages.Length), stages);
    }
}
