namespace Corvane;

/// <summary>Starts or stops the rain from a cloud. The rain always stops at the end of the scenario.</summary>
public class RainStepData : ScenarioStepData
{
    public SavedScenarioVar savedObject = new();
    public bool playRain;

    public override string editorDescription => playRain ? "Rain run" : "Rain stop";
}
