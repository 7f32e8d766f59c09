using Corvane.Network;

namespace Corvane.Services;

/// <summary>The link between this town and an account of another service. The server stores it. This class sends the requests and keeps the results.</summary>
sealed class TownLink(Contracts.AuthPlatform tokenType)
{
    /// <summary>The ID of the account that is linked to this town, or null.</summary>
    public string? LinkedToken { get; set; }

    /// <summary>The other town to which the player's account is already linked. Null if there is none, or if the player has chosen this town.</summary>
    public Status.ProfileInfo? ConflictProfile { get; private set; }

    /// <summary>Links an account to this town. If it is already linked to another one, only sets <see cref="ConflictProfile"/>.</summary>
    public async Task Add(string? token)
    {
        var response = await new Status.LinkToken { type = tokenType, token = token };
        ConflictProfile = response.profileInfo;
        if (ConflictProfile == null)
            LinkedToken = token;
    }

    public async Task Remove()
    {
        if (!string.IsNullOrEmpty(LinkedToken))
            await new Status.UnlinkToken { type = tokenType, token = LinkedToken };
        LinkedToken = null;
    }

    /// <summary>Links an account either to this town or to <see cref="ConflictProfile"/>, as the player has chosen.</summary>
    /// <returns>Whether the account is linked to this town. If not, or if that isn't certain, the game must restart to load the right town.</returns>
    public async Task<bool> Choose(string? token, bool isThisTown)
    {
        try
        {
            await new Status.LinkTokenToSelected { type = tokenType, token = token, current = isThisTown };
        }
        catch (SharedLogicException failure) when (failure.errorType == ErrorType.Disconnected)
        {
            // The response is lost, so the client doesn't know whether the server has received the choice.
            await Connection.WaitStableConnection();
            return false;
        }
        if (isThisTown)
            (LinkedToken, ConflictProfile) = (token, null);
        return isThisTown;
    }
}
