using MongoDB.Bson;

namespace Corvane.Network;

/// <summary>Identifies one run of the game to the server. The id stays the same when the client reconnects.</summary>
public static class Session
{
    public static string Id { get; private set; } = "";

    public static void New() => Id = ObjectId.GenerateNewId().ToString();
}
