namespace Corvane;

/// <summary>Shows a screen in the middle of the scene.</summary>
public abstract class ShowScreenStepData : ScenarioStepData
{
    /// <summary>The scene goes on when the player has closed it.</summary>
    public virtual bool WaitClose => true;

    public abstract string ScreenName { get; }

    public override string editorDescription => "Show " + Bold(ScreenName);
}

/// <summary>Words on black. The scene goes on behind them.</summary>
public class ShowBlackScreenStepData : ShowScreenStepData
{
    [KeyGeneration("[rootType]Data.[rootName].X[fileid]")]
    public Lkey message = new();

    /// <summary>In seconds.</summary>
    public int duration;

    public override bool WaitClose => false;
    public override string ScreenName => "BlackScreen";

    public override bool Validate(out string? error) =>
        message.EmptyKey ? Fail("No message", out error)
        : duration <= 0 ? Fail("Invalid duration", out error)
        : base.Validate(out error);
}

/// <summary>A picture.</summary>
public class ShowImageScreenStepData : ShowScreenStepData
{
    public AssetReferenceSprite image = new();

    public override string ScreenName => "ImageScreen";

    public override bool Validate(out string? error) => image.IsNull() ? Fail("No image", out error) : base.Validate(out error);
}
