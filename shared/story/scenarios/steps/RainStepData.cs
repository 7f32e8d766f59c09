namespace Corvane;

/// <summary>Lets it rain out of something, until the scene ends.</summary>
public class RainStepData : ScenarioStepData
{
    public SavedScenarioVar savedObject = new();
    public bool playRain;

    public override string editorDescription => playRain ? "Rain run" : "Rain stop";
}
