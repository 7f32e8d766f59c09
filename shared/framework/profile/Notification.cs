namespace Corvane;

/// <summary>A message that the device shows the player at a given time.</summary>
public sealed class Notification
{
    public LString? title;
    public LString? message;
    public Timestamp time;
}
