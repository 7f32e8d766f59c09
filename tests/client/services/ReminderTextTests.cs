/*
 * Checks how NotificationService.GetMessageParts splits a reminder into a title and a text.
 */
namespace Corvane.Client.Tests;

public sealed class ReminderTextTests
{
    /// <summary>
    /// Without a sentence end, the first three words become the title. A lone sentence leaves the
    /// text empty.
    /// </summary>
    [Theory]
    [InlineData("A ship is home. Eric nodded.", "A ship is home.", "Eric nodded.")]
    [InlineData("Good news!\nThe mill stands. At last.", "Good news!", "The mill stands. At last.")]
    [InlineData("one two three four five six seven eight nine", "one two three", "four five six seven eight nine")]
    [InlineData("Hello!", "Hello!", "")]
    public void ReminderHasATitleAndAText(string reminder, string title, string text) =>
        Assert.Equal([title, text], NotificationService.GetMessageParts((LString)reminder));
}
