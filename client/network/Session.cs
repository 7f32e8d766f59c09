using MongoDB.Bson;

namespace Corvane.Network;

/// <summary>Identifies the current session to the server. A session can continue when the client reconnects or the game restarts.</summary>
public static class Session
{
    public static string Id { get; private set; } = "";

    public static void New() => Id = ObjectId.GenerateNewId().ToString();
}
