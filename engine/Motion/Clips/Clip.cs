namespace Engine;

/// <summary>A movement of fixed length. Shared by all that play it.</summary>
public abstract class Clip : Asset
{
    private protected Clip(float seconds) => Seconds = seconds;

    public float Seconds { get; }
}
