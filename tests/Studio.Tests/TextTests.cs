using System.Text;
using Lanelight.Studio.Texts;

namespace Lanelight.Studio.Tests;

public sealed class TextTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void RemarksStayBehindAndBlanksAtTheEndsDoNot() =>
        Assert.Equal("word_band,Band \nword_empty,\n", Built("# A remark, with a comma.\n\nword_band,Band \nword_empty,\n"));

    [Theory]
    [InlineData("word_yes,Yes, please", 3)]
    [InlineData("word_yes", 3)]
    [InlineData("word_no,No\nword_no,Never", 4)]
    public void MistakesAreReportedWithFileAndLine(string lines, int line)
    {
        var fault = Assert.Throws<BadAssetException>(() => Built("# Answers\nword_maybe,Maybe\n" + lines));

        Assert.StartsWith($"{folder}/builtin.csv({line}): error", fault.Message);
    }

    string Built(string text)
    {
        File.WriteAllText(Path.Combine(folder, "builtin.csv"), text);
        return Encoding.UTF8.GetString(TextSteps.All(folder).First().Build());
    }
}
