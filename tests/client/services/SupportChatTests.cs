/*
 * Puts a recording Chat in place of the support service, opens the support screens three times
 * through HelpshiftSupport, and checks what arrives there. Chat replaces its options at each
 * opening but collects log lines, and its task stays pending until the test completes Left.
 */
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what the support team sees about a player, on a platform with a support chat.</summary>
public sealed class SupportChatTests : GameTests
{
    readonly Chat _chat = new();

    /// <summary>
    /// The service and the key are reached through static members and outlive the test, so Dispose
    /// resets them.
    /// </summary>
    public SupportChatTests() => (HelpshiftSupport.Service, AppVersion.App.SupportChat.Key) = (_chat, "key");

    public override void Dispose()
    {
        (HelpshiftSupport.Service, AppVersion.App.SupportChat.Key) = (null, "");
        base.Dispose();
    }

    [Fact]
    public void SupportChatGetsTheLogThePlayerAndTheException()
    {
        Log.Info("The llamas are out");
        var first = HelpshiftSupport.ShowFAQ();
        // ShowFAQ has already passed its options to the chat here, but waits for Left.
        Assert.False(first.IsCompleted);
        Assert.Equal(["android", "Eng", "corvane", "non-payer"], _chat.Tags);
        Assert.Equal(50, _chat.Lines.Count);
        Assert.EndsWith("The llamas are out", _chat.Lines[^1]);
        Assert.Equal(Profile.current!.id, _chat.Fields["player_id"][1]);
        Assert.DoesNotContain("exception", _chat.Fields.Keys);
        // The device's ID must not reach the support team in any field.
        Assert.DoesNotContain(_chat.Fields.Values, field => field[1] == Connection.DeviceId);
        // Left stays completed from here on, so the later openings don't wait for the player.
        _chat.Left.SetResult();
        Assert.True(first.IsCompletedSuccessfully);

        // A value above zero changes the tag from non-payer to payer.
        Payments.InstanceReadonly.ltv = 5;
        HelpshiftSupport.ShowFAQ(new InvalidOperationException("No hay")).Forget();
        Assert.Equal("InvalidOperationException No hay", _chat.Fields["exception"][1]);
        HelpshiftSupport.CreateNewTicket("Forget me", ["farewell"]).Forget();
        Assert.Equal(["android", "Eng", "corvane", "farewell", "payer"], _chat.Tags);
        Assert.Equal("Forget me", _chat.Options["conversationPrefillText"]);
        // Three openings install the service only once.
        Assert.Equal(1, _chat.Installed);
    }

    sealed class Chat : ISupportService
    {
        public TaskCompletionSource Left { get; } = new();
        public List<string> Lines { get; } = [];
        public IReadOnlyDictionary<string, object> Options { get; private set; } = new Dictionary<string, object>();
        public int Installed { get; private set; }
        /// <summary>
        /// Works only after the first opening, because the initial options are empty and the lookup
        /// would throw.
        /// </summary>
        public string[] Tags => (string[])((Dictionary<string, object>)Options["hs-custom-metadata"])["hs-tags"];
        /// <summary>
        /// The tests read a field's value from index 1 of its array.
        /// </summary>
        public Dictionary<string, string[]> Fields => (Dictionary<string, string[]>)Options["hs-custom-issue-field"];

        public void Install(SupportChatSettings settings, IReadOnlyDictionary<string, string> options) => Installed++;
        public void SetTheme(string name) { }
        public void Log(string tag, string line) => Lines.Add(line);
        public void SetLanguage(string code) { }
        public Task ShowFAQs(IReadOnlyDictionary<string, object> options) => Show(options);
        public Task ShowConversation(IReadOnlyDictionary<string, object> options) => Show(options);

        Task Show(IReadOnlyDictionary<string, object> options)
        {
            Options = options;
            return Left.Task;
        }
    }
}
