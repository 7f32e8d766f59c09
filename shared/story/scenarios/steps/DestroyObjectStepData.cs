namespace Corvane;

/// <summary>Removes a character or an object that the scenario has created.</summary>
public class DestroyObjectStepData : ScenarioStepData
{
    public SavedScenarioVar savedObject = new();

    public override string editorDescription => "Destroy " + Bold(savedObject.Caption);

    public override bool Validate(out string? error) => savedObject.IsEmpty ? Fail("No object", out error) : base.Validate(out error);
}
