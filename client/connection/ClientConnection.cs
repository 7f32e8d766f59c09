namespace Corvane;

/// <summary>The player's connection: when it fails, the game starts anew from what the server stored.</summary>
public sealed class ClientConnection(ITransportProtocol transport) : GameConnection(transport)
{
    /// <summary>Goes on until it succeeds: what failed may be a full disk, which the player can make room on.</summary>
    protected override async Task OnCriticalError(Exception failure)
    {
        do
            await App.Platform.AskAsync(GlobalKeys.ClientExceptionTitle.ToString(), GlobalKeys.ClientExceptionMessage.ToString(), GlobalKeys.Tryagain.ToString());
        while (!await TryRestart());
    }

    static async Task<bool> TryRestart()
    {
        try
        {
            await Initialization.RestartGame();
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }
}
