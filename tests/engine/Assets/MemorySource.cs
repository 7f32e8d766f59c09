/*
 * Keeps files as bytes under their names, and counts how often they are opened so that a test can
 * tell whether loads were shared.
 */
using System.Text;

namespace Engine.Tests;

/// <summary>An asset pack in memory, whose files a test adds itself.</summary>
sealed class MemorySource : IAssetSource
{
    readonly Dictionary<string, byte[]> _files = [];
    int _opened;

    public int Opened => _opened;
    public IEnumerable<string> Names => _files.Keys;

    public void Add(string name, string text) => _files[name] = Encoding.UTF8.GetBytes(text);

    public void Add(string name, Action<Stream> write)
    {
        using var stream = new MemoryStream();
        write(stream);
        _files[name] = stream.ToArray();
    }

    public Stream Open(string name)
    {
        // Files may be opened on several threads at once, and a plain increment could then lose
        // counts.
        Interlocked.Increment(ref _opened);
        return new MemoryStream(_files[name]);
    }
}
