using System.Security.Cryptography;
using System.Text.Json;

namespace Corvane;

/// <summary>The file from which the game loads its configuration: all content files, and the ids of their records.</summary>
public sealed class GamePack
{
    public const string FileExtension = ".pack";

    /// <summary>The name under which the pack is stored in the built content.</summary>
    public const string FileName = "ConfigManifest" + FileExtension;

    const string Ids = "ids";
    const string Hash = "hash";
    const string Files = "files";

    readonly PackNode _root;

    GamePack(PackNode root) => _root = root;

    /// <summary>A hash that changes with any change of the content.</summary>
    public string ConfigHash => _root[Hash]!.Text;

    /// <summary>Returns the content of a pack file.</summary>
    /// <param name="files">The content files. <see cref="PackReader"/> must have read them without errors.</param>
    public static byte[] Write(IReadOnlyList<PackNode> files, PackIds ids)
    {
        byte[] content = Bytes(json =>
        {
            json.WriteStartArray();
            foreach (var file in files)
                Write(json, file);
            json.WriteEndArray();
        });
        return Bytes(json =>
        {
            json.WriteStartObject();
            json.WriteString(Hash, Convert.ToHexStringLower(SHA256.HashData(content))[..16]);
            json.WritePropertyName(Ids);
            json.WriteRawValue(ids.Write());
            json.WritePropertyName(Files);
            json.WriteRawValue(content);
            json.WriteEndObject();
        });
    }

    public static GamePack Open(Stream stream)
    {
        using var memory = new MemoryStream();
        stream.CopyTo(memory);
        return new(PackText.Read(new("content", memory.ToArray())));
    }

    public PackSet Load() => PackReader.Read(_root[Files]!.Items, PackIds.Read(_root[Ids]!), check: false);

    static byte[] Bytes(Action<Utf8JsonWriter> write)
    {
        using var stream = new MemoryStream();
        using (var json = new Utf8JsonWriter(stream))
            write(json);
        return stream.ToArray();
    }

    static void Write(Utf8JsonWriter json, PackNode node)
    {
        switch (node.Kind)
        {
            case PackNodeKind.Object:
                json.WriteStartObject();
                foreach (var (name, value) in node.Members)
                {
                    json.WritePropertyName(name);
                    Write(json, value);
                }
                json.WriteEndObject();
                break;
            case PackNodeKind.Array:
                json.WriteStartArray();
                foreach (var item in node.Items)
                    Write(json, item);
                json.WriteEndArray();
                break;
            case PackNodeKind.Text:
                json.WriteStringValue(node.Text);
                break;
            case PackNodeKind.Null:
                json.WriteNullValue();
                break;
            default:
                json.WriteRawValue(node.Text);
                break;
        }
    }
}
