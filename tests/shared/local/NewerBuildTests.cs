/*
 * Changes one number in the Status document of a fresh player's stored profile, in one case also
 * adds a module, and checks whether NewerBuild.Refuse throws a DowngradeException.
 */
using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks that an older build doesn't open, and so can't damage, the profile of a newer one.</summary>
public sealed class NewerBuildTests
{
    /// <summary>
    /// With null the profile must be accepted. True and false both expect a refusal, and true also
    /// adds the module Balloons.
    /// </summary>
    [Theory]
    [InlineData("serverVersion", 2, false)]
    [InlineData("v", 99, false)]
    [InlineData("serverVersion", 1, true)]
    [InlineData("v", 1, null)]
    public async Task ProfileOfANewerBuildIsRefused(string member, int value, bool? hasUnknownModule)
    {
        var player = await GamePlayer.Create();
        var profile = StoredProfile.Read(StoredProfile.Edit(
            player.Stored, document => document[member] = value, nameof(Status)));
        if (hasUnknownModule == true)
            profile["Balloons"] = new BsonDocument("v", 1).ToBson();

        var refusal = Record.Exception(() => NewerBuild.Refuse(profile));

        Assert.Equal(hasUnknownModule != null, refusal is DowngradeException);
    }
}
