using MongoDB.Bson;

namespace Corvane.Tests;

public sealed class ProfileFileTests : IDisposable
{
    /// <summary>The size of the checksum at the end of a file, including its mark, in bytes.</summary>
    const int SealLength = 8;

    readonly string _folder = Directory.CreateTempSubdirectory("profiles").FullName;

    string FilePath => Path.Combine(_folder, "player.profile");

    [Fact]
    public void FailedWriteKeepsTheOldProfileFile()
    {
        var file = new ProfileFile(FilePath);
        Assert.Null(file.Read());
        file.Write(new() { Id = "good", Data = new() { ["Status"] = [1] } });

        // The second module has no document, so writing fails halfway.
        Assert.ThrowsAny<Exception>(() => file.Write(new() { Id = "bad", Data = new() { ["Status"] = [2], ["Roads"] = null! } }));

        Assert.Equal("good", file.Read()!.Id);
        file.Write(new() { Id = "better", Data = new() });
        Assert.Equal("better", file.Read()!.Id);
    }

    [Fact]
    public void DamagedProfileFileIsAnErrorAndNotANewPlayer()
    {
        File.WriteAllBytes(FilePath, [1, 2, 3]);
        Assert.ThrowsAny<Exception>(() => new ProfileFile(FilePath).Read());
        Assert.Equal([1, 2, 3], File.ReadAllBytes(FilePath));
    }

    /// <summary>After a power cut, files that hadn't reached the disk may be damaged. Such a file must never replace the backup copy.</summary>
    /// <param name="zeros">The size of the damaged file, which contains only zeros.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(5000)]
    public void CopyIsAlwaysTheLastProfileThatHadReachedTheDisk(int zeros)
    {
        var file = new ProfileFile(FilePath);
        Write("on the disk 0");
        file.Flush();
        Write("in memory");
        Write("last");
        Assert.Equal("last", new ProfileFile(FilePath).Read()!.Id);

        for (int start = 0; start < 3; start++)
        {
            File.WriteAllBytes(FilePath, new byte[zeros]);
            file = new(FilePath);
            Assert.Equal($"on the disk {start}", file.Read()!.Id);
            Write($"on the disk {start + 1}");
            file.Flush();
            Write("after it");
        }

        void Write(string id) => file.Write(new() { Id = id, Data = new() { ["Status"] = [1] } });
    }

    /// <summary>After a power cut, a file can end with zeros. If they replace the checksum, too, the file looks like one from an older build.</summary>
    [Fact]
    public void FileThatEndsWithZerosIsReplacedByItsCopy()
    {
        var file = new ProfileFile(FilePath);
        WriteName(file, "old name");
        file.Flush();
        WriteName(file, "new name");
        byte[] complete = File.ReadAllBytes(FilePath);
        for (int end = 0; end <= complete.Length - SealLength; end++)
        {
            File.WriteAllBytes(FilePath, [.. complete[..end], .. new byte[complete.Length - end]]);
            Assert.Equal("old name", ReadName());
        }
    }

    [Fact]
    public void FileOfAnOlderBuildNeedsNoChecksum()
    {
        WriteName(new(FilePath), "Ada");
        File.WriteAllBytes(FilePath, File.ReadAllBytes(FilePath)[..^SealLength]);
        Assert.Equal("Ada", ReadName());
    }

    /// <summary>Players whose farm can't be read can start a new one. The files of the old farm are kept, even if that happens again.</summary>
    [Fact]
    public void FilesThatWereMovedAwayAreNeverReplaced()
    {
        string away = Path.Combine(_folder, "damaged");
        foreach (string id in (string[])["first", "second"])
        {
            var file = new ProfileFile(FilePath);
            file.Write(new() { Id = id, Data = new() });
            file.MoveTo(away);
            Assert.Null(file.Read());
        }
        Assert.Equal(["first", "second"], Directory.GetFiles(away).Order().Select(path => new ProfileFile(path).Read()!.Id));
    }

    [Fact]
    public void DeletedProfileDoesNotReturnFromItsCopy()
    {
        var file = new ProfileFile(FilePath);
        file.Write(new() { Id = "deleted", Data = new() { ["Status"] = [1] } });
        file.Flush();
        file.Delete();
        Assert.Null(file.Read());
    }

    /// <summary>If two instances for the same file create its backup copy at the same time, neither may fail.</summary>
    [Fact]
    public void TwoConnectionsCanCreateTheCopyAtTheSameTime()
    {
        for (int player = 0; player < 200; player++)
        {
            var (old, current) = (new ProfileFile(_folder, $"{player}"), new ProfileFile(_folder, $"{player}"));
            old.Write(new() { Id = $"{player}", Data = new() { ["Status"] = [1] } });
            Parallel.Invoke(old.Flush, current.Flush);
        }
    }

    static void WriteName(ProfileFile file, string name) =>
        file.Write(new() { Id = "player", Data = new() { ["Status"] = new BsonDocument("nickname", name).ToBson() } });

    /// <summary>Returns the player's name in the stored profile, or null if the module with it is missing.</summary>
    string? ReadName() => new ProfileFile(FilePath).Read()!["Status"] is { } status ? new RawBsonDocument(status)["nickname"].AsString : null;

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
