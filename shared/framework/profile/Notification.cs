namespace Corvane;

/// <summary>A message for the player at a given time. Not used at present: the client's reminders have their own class.</summary>
public sealed class Notification
{
    public LString? title;
    public LString? message;
    public Timestamp time;
}
