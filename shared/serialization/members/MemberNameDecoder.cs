using System.Text;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Finds the members that a document names, without creating a string for each name.</summary>
/// <remarks>Documents usually list their members in the order of <paramref name="names"/>, so each search begins after the last member found.</remarks>
sealed class MemberNameDecoder(MemberNameDecoder.Name[] names) : INameDecoder
{
    int _next;

    /// <summary>The index of the member whose name was read last, or -1 if the type has no member with that name.</summary>
    public int Found { get; private set; }

    public string Decode(BsonStream stream, UTF8Encoding encoding)
    {
        var bytes = stream.ReadCStringBytes();
        Find(bytes);
        return Found >= 0 ? names[Found].Text : encoding.GetString(bytes);
    }

    /// <summary>Sets <see cref="Found"/> for a name that the reader has already decoded.</summary>
    public void Inform(string name) => Find(Encoding.UTF8.GetBytes(name));

    void Find(ReadOnlySpan<byte> bytes)
    {
        for (int i = 0; i < names.Length; i++)
        {
            int at = _next;
            _next = at + 1 < names.Length ? at + 1 : 0;
            if (!names[at].Bytes.AsSpan().SequenceEqual(bytes))
                continue;
            Found = at;
            return;
        }
        Found = -1;
    }

    public readonly struct Name(string text)
    {
        public readonly string Text = text;
        public readonly byte[] Bytes = Encoding.UTF8.GetBytes(text);
    }
}
