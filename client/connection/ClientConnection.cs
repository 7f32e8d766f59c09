namespace Corvane;

/// <summary>The player's connection: when it fails, the game starts anew from what the server stored.</summary>
public sealed class ClientConnection(ITransportProtocol transport) : GameConnection(transport)
{
    protected override async Task OnCriticalError(Exception failure)
    {
        await App.Platform.AskAsync(GlobalKeys.ClientExceptionTitle.ToString(), GlobalKeys.ClientExceptionMessage.ToString(), GlobalKeys.Tryagain.ToString());
        await Initialization.RestartGame();
    }
}
