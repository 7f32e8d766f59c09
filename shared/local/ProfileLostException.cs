namespace Corvane;

/// <summary>Thrown when neither a player's profile nor its backup copy can be read.</summary>
public sealed class ProfileLostException(string playerId, Exception? damage = null)
    : IOException($"The profile of {playerId} can't be read: {damage?.Message ?? "it is missing, and so is its copy"}", damage)
{
    public string PlayerId => playerId;
}
