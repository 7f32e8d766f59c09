namespace Corvane;

/// <summary>The script of a scene: a graph of steps that the client plays.</summary>
public class ScenarioData : GraphContainer<ScenarioStepData>
{
    /// <summary>Played as a cut-scene, between bars and without input.</summary>
    public bool letterbox;
}

public abstract class ScenarioStepData : NodeComponent<ScenarioStepData>;
