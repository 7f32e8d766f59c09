namespace Corvane.Gui.Games;

/// <summary>Shows the progress on an expedition without an event. The stages on the river map are the landmarks that the player can build.</summary>
static class ExpeditionLandmarks
{
    public static void ShowLandmarks(this RiverMap map, ExpeditionData expedition)
    {
        SceneId[] landmarks = expedition.AllScenes.First().landmarks;
        RiverMap.Stage[] stages = [.. expedition.elements.OfType<ENodeNeedResources>()
            .Where(node => landmarks.Contains(node.sceneRef.id))
            .OrderBy(node => node.fileId)
            .Select(node => new RiverMap.Stage(Expeditions.InstanceReadonly.IsNodeCompleted(node)))];
        map.Show(stages.Count(stage => stage.IsReached) / (float)Math.Max(1, stages.Length), stages);
    }
}
