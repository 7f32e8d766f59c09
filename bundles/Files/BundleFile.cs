using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Corvane;

/// <summary>A single file with many content files. These are read directly from the bundle, and only the list of their names is kept in memory.</summary>
/// <remarks>
/// The file begins with a signature and the length of the list. Then come the list, with the name and length of each content file,
/// and the content files. All lengths are checked, because bundles can come from unsafe sources.
/// </remarks>
public sealed class BundleFile : IAssetSource, IDisposable
{
    const uint Mark = 0x314E4442; // The letters "BDN1". Increase the digit when the file format changes.
    const int HeadLength = 8, LongestList = 1 << 24, ReadAhead = 1 << 14;

    readonly record struct Section(long Start, int Length);

    readonly SafeFileHandle _file;
    readonly OrderedDictionary<string, Section> _sections = [];

    /// <summary>Opens a bundle. Throws an <see cref="InvalidDataException"/> if the file isn't a bundle or is damaged.</summary>
    public BundleFile(string path)
    {
        // The file may be deleted while it is open, for example when the cache is cleaned up.
        _file = SafeFile.WhenFree(() => File.OpenHandle(path, share: FileShare.Read | FileShare.Delete, options: FileOptions.RandomAccess));
        try
        {
            ReadList();
        }
        catch (Exception exception)
        {
            _file.Dispose();
            if (exception is not InvalidDataException and (IOException or ArgumentException or FormatException))
                throw new InvalidDataException("This bundle is damaged.", exception);
            throw;
        }
    }

    public IEnumerable<string> Names => _sections.Keys;

    public static void Write(Stream stream, IReadOnlyCollection<(string Name, byte[] Content)> files)
    {
        var list = new MemoryStream();
        var names = new BinaryWriter(list);
        names.Write7BitEncodedInt(files.Count);
        foreach (var (name, content) in files)
        {
            names.Write(name);
            names.Write7BitEncodedInt(content.Length);
        }
        var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        writer.Write(Mark);
        writer.Write((int)list.Length);
        writer.Flush();
        list.WriteTo(stream);
        foreach (var (_, content) in files)
            stream.Write(content);
    }

    public Stream Open(string name) => _sections.TryGetValue(name, out var section)
        ? new BufferedStream(new SectionStream(_file, section.Start, section.Length), ReadAhead)
        : throw new FileNotFoundException($"The bundle has no file '{name}'.");

    public void Dispose() => _file.Dispose();

    void ReadList()
    {
        long length = RandomAccess.GetLength(_file);
        var head = new byte[HeadLength];
        if (RandomAccess.Read(_file, head, 0) < HeadLength || BitConverter.ToUInt32(head) != Mark)
            throw new InvalidDataException("The file isn't a bundle, or it has an unknown version.");
        int listLength = BitConverter.ToInt32(head, 4);
        if (listLength is < 1 or > LongestList || listLength > length - HeadLength)
            throw new InvalidDataException("The bundle's list of files is damaged.");

        using var reader = new BinaryReader(new BufferedStream(new SectionStream(_file, HeadLength, listLength), ReadAhead));
        long start = HeadLength + listLength;
        for (int left = reader.Read7BitEncodedInt(); left > 0; left--)
        {
            string name = reader.ReadString();
            int size = reader.Read7BitEncodedInt();
            if (size < 0 || size > length - start || !_sections.TryAdd(name, new(start, size)))
                throw new InvalidDataException($"The bundle's file '{name}' is damaged.");
            start += size;
        }
        if (start != length)
            throw new InvalidDataException("The length of the bundle doesn't match the lengths of its files.");
    }
}
