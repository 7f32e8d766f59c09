/*
 * Turns the command line into an immutable record, and the record into the configuration of a run.
 * Read takes the days and the folder, then passes each pair of option and value to With, which
 * returns a changed copy. One invalid argument makes the whole result null. BotRun.Play calls
 * CreateConfig for its run.
 */
using System.Globalization;

namespace Source.Bot;

/// <summary>The options of the command line.</summary>
/// <param name="Folder">The folder in which the results are saved.</param>
sealed record BotOptions(int Days, string Folder)
{
    public const string Help = """
        simbot DAYS FOLDER [OPTION VALUE]...
        Simulates players for a number of days, and saves charts and the farm of one player in the folder.

          --runs          the number of players (20)
          --idle-break    the average wait for something to finish during a session, in minutes (10)
          --small-break   the average of most breaks between sessions, in minutes (90)
          --large-break   the average of the longer breaks, which are one in five, in minutes (720)
          --logs          "on" saves a log for each player in the folder
        """;

    public int Runs { get; private init; } = 20;

    public bool Logs { get; private init; }

    /// <summary>
    /// Help repeats these defaults, with 12 hours as 720 minutes, so change both together.
    /// </summary>
    Duration IdleBreak { get; init; } = Duration.Minutes(10);
    Duration SmallBreak { get; init; } = Duration.Minutes(90);
    Duration LargeBreak { get; init; } = Duration.Hours(12);

    /// <summary>Creates the configuration of one run. Runs can't share it, because it contains the random generator.</summary>
    public CorvaneSimulationTest CreateConfig() =>
        new() { maxDuration = Duration.Days(Days), logsEnabled = Logs, idleBreak = IdleBreak, smallBreak = SmallBreak, largeBreak = LargeBreak };

    /// <summary>Reads the options.</summary>
    /// <returns>The options, or null if the arguments are invalid.</returns>
    public static BotOptions? Read(IReadOnlyList<string> arguments)
    {
        // An odd count means that an option lacks its value.
        if (arguments.Count < 2 || arguments.Count % 2 > 0 || ReadNumber(arguments[0], least: 1) is not { } days)
            return null;
        BotOptions? options = new(days, arguments[1]);
        // After a failure, options stays null, so a later valid pair can't hide it. If an option
        // is repeated, the last value counts.
        for (int i = 2; i < arguments.Count; i += 2)
            options = options?.With(arguments[i], arguments[i + 1]);
        return options;
    }

    /// <summary>
    /// The number is null for "on" and "off", so the case of --logs ignores it. Breaks may be 0,
    /// but there must be at least one run.
    /// </summary>
    BotOptions? With(string option, string value) => (option, ReadNumber(value, least: 0)) switch
    {
        ("--runs", > 0 and { } count) => this with { Runs = count },
        ("--idle-break", { } minutes) => this with { IdleBreak = Duration.Minutes(minutes) },
        ("--small-break", { } minutes) => this with { SmallBreak = Duration.Minutes(minutes) },
        ("--large-break", { } minutes) => this with { LargeBreak = Duration.Minutes(minutes) },
        ("--logs", _) when value is "on" or "off" => this with { Logs = value == "on" },
        _ => null,
    };

    /// <summary>
    /// NumberStyles.None allows only digits, so "-5" and "1.5" give null, as does a number too
    /// large for an int.
    /// </summary>
    static int? ReadNumber(string text, int least) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= least ? number : null;
}
