namespace Corvane.Tests;

public sealed class ProfileFileTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("profiles").FullName;

    string FilePath => Path.Combine(_folder, "player.profile");

    [Fact]
    public void AProfileThatCannotBeWrittenLeavesTheOldOne()
    {
        var file = new ProfileFile(FilePath);
        Assert.Null(file.Read());
        file.Write(new() { Id = "good", Data = new() { ["Status"] = [1] } });

        // The second module has no document, so the writing ends in the middle.
        Assert.ThrowsAny<Exception>(() => file.Write(new() { Id = "bad", Data = new() { ["Status"] = [2], ["Roads"] = null! } }));

        Assert.Equal("good", file.Read()!.Id);
        file.Write(new() { Id = "better", Data = new() });
        Assert.Equal("better", file.Read()!.Id);
    }

    [Fact]
    public void ADamagedFileIsAnErrorAndNoNewPlayer()
    {
        File.WriteAllBytes(FilePath, [1, 2, 3]);
        Assert.ThrowsAny<Exception>(new ProfileFile(FilePath).Read);
        Assert.Equal([1, 2, 3], File.ReadAllBytes(FilePath));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    public void WhatTheDiskHasDamagedGivesWayToTheProfileBefore(int rest)
    {
        var file = new ProfileFile(FilePath);
        file.Write(new() { Id = "before", Data = new() { ["Status"] = [1] } });
        file.Write(new() { Id = "last", Data = new() { ["Status"] = [2] } });
        File.WriteAllBytes(FilePath, File.ReadAllBytes(FilePath)[..rest]);
        Assert.Equal("before", file.Read()!.Id);
        file.Write(new() { Id = "next", Data = new() });
        Assert.Equal("next", file.Read()!.Id);
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
