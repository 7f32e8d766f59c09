using Corvane.Services;

namespace Corvane.Shell;

/// <summary>Tells the player that files of the game are damaged. The texts are constants, because the usual ones are among these files.</summary>
/// <remarks>The line breaks are necessary because some systems don't wrap the text of a message box.</remarks>
static class DamagedGame
{
    sealed record Words(string Title, string Message, string Close);

    static readonly Words English = new(
        "The game is damaged",
        "Some of its files are missing or can't be read.\nIf you have opened it inside a ZIP, unpack all of it first.\nOtherwise, please install the game again.\nYour farm is kept apart from them and stays as it is.",
        "Close");

    static readonly Words Russian = new(
        "Игра повреждена",
        "Часть файлов игры пропала или не читается.\nЕсли вы открыли игру прямо в архиве, сначала распакуйте его целиком.\nЕсли нет, установите игру заново.\nФерма хранится отдельно, и с ней ничего не случится.",
        "Закрыть");

    public static bool Is(Exception? failure) => failure switch
    {
        null => false,
        AssetException or PackException or BundleIOException { Type: BundleErrorType.FailedLoadStreaming } => true,
        _ => Is(failure.InnerException),
    };

    /// <summary>Shows a message about the damaged files, then quits the game.</summary>
    public static async Task Explain(Exception failure)
    {
        FirebaseWrapper.Exception(failure);
        var words = (Locale.current?.isoCode2Chars ?? App.Platform.Device.Language) == "ru" ? Russian : English;
        await MobileNative.Alert(words.Title, words.Message, words.Close);
        App.Quit(1);
    }
}
