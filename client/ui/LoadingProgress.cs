namespace Corvane.Gui;

/// <summary>How far a loading sequence has come: its steps set the mark that is reached when they end.</summary>
public sealed class LoadingProgress(float progress)
{
    public float progress { get; private set; } = progress;

    public void SetProgress(float mark) => progress = mark;
}
