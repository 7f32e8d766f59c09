/*
 * Runs a local server in a temporary folder and sends it what an honest client wouldn't: broken
 * frames, ids of other players, and repeated or huge messages. InitializeAsync creates the
 * victim's profile and remembers the bytes of its file. Each test then acts as another player over
 * the same transport and finally calls AssertUnharmed, which compares the file with those bytes
 * and logs the victim in again.
 */
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that a manipulated client can't read or change the profiles of other players.</summary>
public sealed class HostileClientTests : IAsyncLifetime
{
    readonly string _folder = Directory.CreateTempSubdirectory("hostile").FullName;
    /// <summary>
    /// xUnit makes a new instance for each test case and awaits InitializeAsync first, so these
    /// fields are set before a test reads them.
    /// </summary>
    LocalServer _server = null!;
    /// <summary>
    /// The profile id, which also names the file, and the short id.
    /// </summary>
    string _victim = null!, _number = null!;
    string _file = null!;
    byte[] _before = null!;

    LocalTransport Wire => _server.Client;

    public async Task InitializeAsync()
    {
        TestServices.Use<IIdMapperService>(new IdMapperStub(_folder));
        _server = new LocalServer(SharedLogicCore.Instance!, _folder, Logger.Current);
        _server.Start();
        var victim = new LocalSession(Wire, "victim");
        await victim.LogIn();
        await victim.Play(new Ledger.Deposit { amount = 5 });
        _victim = victim.Client.id!;
        _number = Status.From(victim.Client).ShortId;
        _file = Path.Combine(_folder, _victim + ProfileFile.Extension);
        // Read after the deposit, so any later write that changes the victim's file shows up as a
        // difference.
        _before = File.ReadAllBytes(_file);
    }

    [Fact]
    public async Task DamagedFramesAffectOnlyTheSendersConnection()
    {
        var attacker = new LocalSession(Wire, "attacker");
        // The fixed seed repeats the same draws in each run.
        var random = new Random(1);
        for (int i = 0; i < 60; i++)
        {
            // Each round closes the connection at its end, so the next one needs a new login.
            await attacker.LogIn();
            byte[] frame = Write(attacker.Prepare(new Ledger.Deposit { amount = 1 }));
            // Every third frame is cut to between 0 and all but one of its bytes. The others get
            // one to seven random bytes: round 13 writes 13 % 7 + 1 = 7, though two may hit the
            // same position.
            if (i % 3 == 0)
                frame = frame[..random.Next(frame.Length)];
            else
                for (int damaged = 0; damaged <= i % 7; damaged++)
                    frame[random.Next(frame.Length)] = (byte)random.Next(256);
            Wire.SendFrame(frame);
            await Wire.Close();
        }
        await AssertUnharmed();
    }

    /// <summary>The login alone determines the profile, not any other field of a message.</summary>
    [Fact]
    public async Task ClientCannotOpenAnotherProfileByItsId()
    {
        foreach (var login in new Status.AuthData[]
        {
            new() { authId = _victim, deviceId = "attacker" },
            Status.AuthData.Direct(_victim, "attacker", "signature", innerId: false),
            Status.AuthData.Direct("160", "attacker", null, innerId: true),
        })
        {
            // Connects without LogIn, so that the forged login is the first request that this
            // session sends.
            var stranger = new LocalSession(Wire, "attacker");
            await Wire.Connect();
            await Assert.ThrowsAnyAsync<SharedLogicException>(() => stranger.Send(stranger.Prepare(new Status.AuthRequest { auth = login })));
        }

        var attacker = new LocalSession(Wire, "attacker");
        await attacker.LogIn();
        var message = attacker.Prepare(new Ledger.Deposit { amount = 1 });
        // The attacker is properly logged in here, but the message claims to carry the victim's
        // profile with an empty ledger.
        message.ProfileData = new() { Id = _victim, Data = new() { [nameof(Ledger)] = [] } };
        await attacker.Send(message);
        // A second login on the same connection opens no other profile.
        await attacker.Send(attacker.Prepare(new Status.AuthRequest { auth = Status.AuthData.Device("victim") }));
        // Had the second login switched profiles, this coin would go to the victim and
        // AssertUnharmed would fail.
        await attacker.Send(attacker.Prepare(new Ledger.Deposit { amount = 1 }));
        await AssertUnharmed();
    }

    /// <summary>Other people can see a player's profile id and short id, so neither may be enough to open the profile.</summary>
    [Theory]
    [InlineData(AuthPlatform.Facebook), InlineData(AuthPlatform.Googleplay), InlineData(AuthPlatform.Account)]
    public async Task PublicIdsAreNotEnoughForALogin(AuthPlatform type)
    {
        var attacker = new LocalSession(Wire, "attacker");
        foreach (string id in new[] { _victim, _number })
        {
            await Wire.Connect();
            await Refused(new Status.AuthRequest { auth = new() { authType = (int)type, authId = id, deviceId = "stranger" } });
            foreach (var request in new RequestBase[]
            {
                new Status.LinkToken { type = type, token = id },
                new Status.LinkTokenToSelected { type = type, token = id, current = true },
                new Status.LinkTokenToSelected { type = type, token = id },
            })
            {
                // Unlike the login above, these requests come from a player who is logged in. A
                // new login before each one keeps an earlier refusal from influencing the next.
                await attacker.LogIn();
                await Refused(request);
            }
        }
        await AssertUnharmed();

        Task Refused(RequestBase request) => Assert.ThrowsAnyAsync<SharedLogicException>(() => attacker.Send(attacker.Prepare(request)));
    }

    [Fact]
    public async Task RepeatedAndHugeMessagesAffectNoOtherPlayer()
    {
        var attacker = new LocalSession(Wire, "attacker");
        await attacker.LogIn();
        // Prepared first but sent after the second message, and then sent again, so the server
        // gets messages both out of order and twice.
        var first = attacker.Prepare(new Ledger.Deposit { amount = 1 });
        var second = attacker.Prepare(new Ledger.Deposit { amount = 1, note = new string('a', 20_000_000) });
        await attacker.Send(second);
        await attacker.Send(first);
        await attacker.Send(first);
        await AssertUnharmed();
    }

    public async Task DisposeAsync()
    {
        // The server works with files in the folder, so it must stop before the folder is deleted.
        await _server.Stop();
        Directory.Delete(_folder, recursive: true);
    }

    async Task AssertUnharmed()
    {
        // The file is compared before the victim logs in, because that login may itself change the
        // file.
        Assert.Equal(_before, File.ReadAllBytes(_file));
        var victim = new LocalSession(Wire, "victim");
        await victim.LogIn();
        // The 15 coins are the victim's balance after the deposit in InitializeAsync. The id shows
        // that the victim's device still opens the same profile.
        Assert.Equal((_victim, 15), (victim.Client.id, Ledger.From(victim.Client).coins));
    }

    /// <summary>
    /// Returns the message as raw bytes, so that a test can damage them before they are sent.
    /// </summary>
    static byte[] Write(SharedMessage message)
    {
        using var frame = new MemoryStream();
        Helpers.SerializeSharedMessage(message, frame);
        return frame.ToArray();
    }
}
