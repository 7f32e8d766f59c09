namespace Corvane;

/// <summary>Shows or hides an object. The object stays that way after the scenario.</summary>
public class SetEntityActiveStepData : EntityStepData
{
    public bool active = true;

    public override string editorDescription => $"Set entity {Bold(TargetCaption)} {(active ? "ENABLED" : "DISABLED")}";
}
