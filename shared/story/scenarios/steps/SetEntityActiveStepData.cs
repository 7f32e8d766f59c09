namespace Corvane;

/// <summary>Shows or hides something. It stays so when the scene ends.</summary>
public class SetEntityActiveStepData : EntityStepData
{
    public bool active = true;

    public override string editorDescription => $"Set entity {Bold(TargetCaption)} {(active ? "ENABLED" : "DISABLED")}";
}
