namespace Corvane;

/// <summary>Plays a sound once. The sound stops if the object is destroyed.</summary>
public class PlaySoundOnceStepData : ScenarioStepData
{
    public SavedScenarioVar savedObject = new();
    public SoundData sound = new();

    public override string editorDescription => $"Play sound {Bold(sound.asset)} on {Bold(savedObject.Caption)}";

    public override bool Validate(out string? error) =>
        savedObject.IsEmpty ? Fail("No saved object", out error)
        : sound.asset.IsNull() ? Fail("No sound asset", out error)
        : base.Validate(out error);
}
