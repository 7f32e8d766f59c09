namespace Corvane.Network;

public static class NetworkStatExtension
{
    /// <summary>What frames, names and numbers take, roughly.</summary>
    const int Overhead = 40, ModuleOverhead = 8;

    /// <summary>An estimate in bytes: nobody writes a message only to measure it.</summary>
    public static int GetMessageSize(this SharedMessage? message)
    {
        if (message == null)
            return 0;
        int size = Overhead + (message.Data?.Length ?? 0);
        if (message.ProfileData is not { } profile)
            return size;
        size += Overhead;
        foreach (var (name, document) in profile.Data!)
            size += name.Length + document.Length + ModuleOverhead;
        return size;
    }
}
