namespace Corvane;

/// <summary>The base class for steps that show a screen during a scenario.</summary>
public abstract class ShowScreenStepData : ScenarioStepData
{
    /// <summary>Whether the scenario waits until the player has closed the screen.</summary>
    public virtual bool WaitClose => true;

    public abstract string ScreenName { get; }

    public override string editorDescription => "Show " + Bold(ScreenName);
}

/// <summary>Shows a text on a black screen. Meanwhile, the scenario continues.</summary>
public class ShowBlackScreenStepData : ShowScreenStepData
{
    [KeyGeneration("[rootType]Data.[rootName].X[fileid]")]
    public Lkey message = new();

    /// <summary>How long the text is visible, in seconds.</summary>
    public int duration;

    public override bool WaitClose => false;
    public override string ScreenName => "BlackScreen";

    public override bool Validate(out string? error) =>
        message.EmptyKey ? Fail("No message", out error)
        : duration <= 0 ? Fail("Invalid duration", out error)
        : base.Validate(out error);
}

/// <summary>Shows a picture on a screen that the player has to close.</summary>
public class ShowImageScreenStepData : ShowScreenStepData
{
    public AssetReferenceSprite image = new();

    public override string ScreenName => "ImageScreen";

    public override bool Validate(out string? error) => image.IsNull() ? Fail("No image", out error) : base.Validate(out error);
}
