namespace Corvane;

/// <summary>The way to those who help players. Without a support service the log tells that somebody asked.</summary>
public static class HelpshiftSupport
{
    public static Task ShowFAQ()
    {
        Log.Info("The player asks for help.");
        return Task.CompletedTask;
    }
}
