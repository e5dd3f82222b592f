/*
 * Checks how scripts of stories become scene data: who stands where, how a page breaks, which
 * voice speaks it, and how mistakes are reported. Nearly all the tests go through Compile, which
 * parses a few lines under a header of its own and hands the one resulting script to Director with
 * the small vocabulary in known. The test of scripts against tables instead writes a file to a
 * temporary folder and runs StorySteps over it. xUnit makes a new instance for each test case, so
 * that folder isn't shared, and Dispose removes it.
 */
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.Sounds.Ogg;
using Lanelight.Studio.Stories;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;
using Layout = Lanelight.Protocol.ScenarioSnippetCharacterLayout.ActionType;

namespace Lanelight.Studio.Tests;

public sealed class StoryTests : IDisposable
{
    static readonly string Assets = Path.Combine(Repository.Root, "assets");

    readonly string folder = Directory.CreateTempSubdirectory("stories").FullName;

    /// <summary>
    /// The tests rely on what is missing here as much as on what is listed. Costumes has a stage
    /// costume for 001 alone, so "(Ann wears stage)" compiles and "(Bo wears stage)" is a fault.
    /// You has the number 0 and can't be sent off like the other roles.
    /// </summary>
    readonly Vocabulary known = new()
    {
        Roles = new Role[] { new(1, "Ann", ["a"]), new(2, "Bo", ["o"]), new(3, "Cy", ["i"]), new(4, "Di", ["e"]), new(0, "You", []) }
            .ToDictionary(role => role.Name),
        Places = new Dictionary<string, Place> { ["cafe"] = new("bg/a", "bg1", "calm"), ["bay"] = new("bg/b", "bg2", "calm") },
        Faces = ["neutral", "smile", "sad"],
        Motions = ["nod", "wave", "point", "look_left", "look_right"],
        Music = ["calm", "wild"],
        Sounds = ["kettle"],
        Costumes = ["001_casual", "001_stage"],
        Page = new(Path.Combine(Assets, "fonts/MPLUSRounded1c_500Medium.ttf")),
    };

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Looks ahead, not back: when Di speaks, Cy has the next line and Ann the one after, but Bo
    /// has none left. So Bo hides and Di takes the centre that he leaves.
    /// </summary>
    [Fact]
    public void AFourthSpeakerReplacesWhoeverIsNotNeededForLongest()
    {
        var scene = Compile("Ann: One.", "Bo: Two.", "Cy: Three.", "Di: Four.", "Cy: Five.", "Ann: Six.");

        Assert.Equal([(1, Side.LeftInside), (2, Side.RightInside)], scene.firstLayout.Select(entry => (entry.characterId, entry.side)));
        Assert.Equal(
            [
                (3, Layout.Apper, Side.Right), (1, Layout.Move, Side.Left), (2, Layout.Move, Side.Center),
                (2, Layout.Hide, Side.Center), (4, Layout.Apper, Side.Center),
            ],
            scene.layoutData.Select(step => (step.characterId, step.type, step.sideTo)));
        Assert.Equal(["001_casual", "002_casual", "003_casual", "004_casual"], scene.appearCharacters.Select(model => model.costumeType));
        // Page 3 is Di's line. Its first motion is the speaker's own, so the slice leaves the
        // listeners, who turn to the centre from both edges.
        Assert.Equal([(1, "look_right"), (3, "look_left")], scene.talkData[3].motions[1..].Select(m => (m.characterId, m.motionName)));
    }

    /// <summary>
    /// The opening layout normally includes those who speak soon, as Bo's does in the test above. A
    /// first line from off stage keeps him out of it, and he appears at his first line without
    /// "off", for which Ann moves aside.
    /// </summary>
    [Fact]
    public void SomebodyFirstHeardFromOffStageIsNotSeenBefore()
    {
        var scene = Compile("Ann: Anybody?", "Bo off: Guess.", "Bo: Me.");

        Assert.Equal([1], scene.firstLayout.Select(entry => entry.characterId));
        Assert.Equal([(2, Layout.Apper), (1, Layout.Move)], scene.layoutData.Select(step => (step.characterId, step.type)));
    }

    [Fact]
    public void WhoIsInViewStaysSoWhenThePlaceChanges()
    {
        var scene = Compile(
            "Ann: One.", "Bo: Two.", "Cy: Three.", "(still bay)", "> The sea.", "(place cafe)", "Cy: Four.", "Di: Five.", "Ann: Six.");

        // The first entrance skipped is Cy's own, at the third line. The rest follow the return to
        // the cafe: Ann stands there again though she speaks last, while Bo, who has no more
        // lines, doesn't come back.
        var afterwards = scene.layoutData.Where(step => step.type == Layout.Apper).Skip(1).Select(step => (step.characterId, step.sideTo));
        Assert.Equal([(1, Side.Left), (3, Side.Center), (4, Side.Right)], afterwards);
    }

    /// <summary>
    /// Page 0 has two figures on stage, so Ann may point. By page 3 Cy has joined, Bo stands in the
    /// middle of three, and his "point" becomes "explain". Cy at the right edge keeps hers.
    /// </summary>
    [Fact]
    public void OnAFullStageOnlyTheOneAtTheEdgePoints()
    {
        var talks = Compile("Ann point: One.", "Bo: Two.", "Cy: Three.", "Bo point: Four.", "Cy point: Five.").talkData;

        Assert.Equal(["point", "explain", "point"], new[] { 0, 3, 4 }.Select(page => talks[page].motions[0].motionName));
    }

    [Theory]
    [InlineData("(Ann enters)", Side.RightOver)]
    [InlineData("(Ann enters left)", Side.LeftOver)]
    public void AnEntranceOntoAnEmptyStageComesFromAWing(string direction, Side wing)
    {
        var entrance = Assert.Single(Compile("> Nobody.", direction).layoutData);

        Assert.Equal((wing, Side.Center), (entrance.sideFrom, entrance.sideTo));
    }

    /// <summary>
    /// Both enums are compared whole, so a new kind of step or effect in the protocol fails here
    /// until a script line can produce it. The scene is checked after a round trip through the
    /// serializer, which also shows up a field that gets lost on the way.
    /// </summary>
    [Fact]
    public void EveryKindOfStepCanBeWrittenAndSurvivesTheCodec()
    {
        var written = Compile(
            "Ann: Hello.", "(ask name)", "(Ann wave)", "(Ann wears stage)", "(Ann moves left slowly)", "(Ann leaves)", "(sound kettle)",
            "(black out)", "(black in)", "(white out)", "(place bay)", "(still bay)", "(shake)", "(shake window)", "(caption Later)",
            "(flashback)", "(flashback ends)", "(choice Yes | No)");
        var codec = new QovSerializer();
        var scene = codec.Deserialize<ScenarioSceneData>(codec.Serialize(written));

        Assert.Equal(Enum.GetValues<ScenarioSnippet.ActionType>(), scene.snippets.Select(step => step.actionType).Distinct().Order());
        // The first effect type is left out of the comparison, so no line above has to produce it.
        Assert.Equal(Enum.GetValues<EffectType>()[1..], scene.specialEffectData.Select(effect => effect.effectType).Distinct().Order());
        Assert.Equal(["001_casual", "001_stage"], scene.appearCharacters.Select(model => model.costumeType));
        // Bay serves as a place and as a still but is listed once, and the background of the
        // opening cafe isn't listed.
        Assert.Equal(["bg/b"], scene.needBundleNames);
        Assert.True(scene.talkData[0].whenFinishCloseWindow);
    }

    /// <summary>
    /// A face's timing is an index into the finished body, line break included. The first sentence
    /// has 31 characters and the break is one more, so "sad" falls due at 32, the A of "And".
    /// </summary>
    [Fact]
    public void APageBreaksBetweenSentencesAndChangesFaceAtItsLetter()
    {
        var talk = Compile("Ann smile: It was a good cup; all said so. {sad} And then it fell off the roof, all six floors, {you}.")
            .talkData[0];

        Assert.Equal("It was a good cup; all said so.\nAnd then it fell off the roof, all six floors, {{userName}}.", talk.body);
        Assert.Equal(
            [("smile", 0), ("sad", talk.body.IndexOf("And"))],
            talk.motions.Select(m => (m.expressionName, (int)m.timingSyncValue)));
    }

    [Fact]
    public void QuotationMarksAreThoseOfPrint() =>
        Assert.Equal("“No.” He meant “yes”!", Compile("Ann: \"No.\" {sad} He meant \"yes\"!").talkData[0].body);

    /// <summary>
    /// The second line names no face and still gets a sad voice, since Ann's last face carries
    /// over. Bo's voice from off stage is filed under character 0 instead of 2. You, the narration
    /// and a line of mere dots get no voice.
    /// </summary>
    [Fact]
    public void VoicesComeFromTheStockAndOnlyFiguresOnStageMoveTheirLips()
    {
        var talks = Compile("Ann sad: No.", "Ann: Is it over?", "Bo off: Behind you!", "You: Where?", "> Nowhere.", "Ann: ...").talkData;

        var voices = talks.SelectMany(talk => talk.voices).Select(voice => (voice.characterId, voice.voiceId)).ToList();
        Assert.Equal([(1, "talk_001_sad_short_10"), (1, "talk_001_sad_question_20"), (0, "talk_002_serious_short_20")], voices);
        Assert.Contains(VoiceStock.Of(known.Roles["Ann"]), phrase => voices[1].voiceId.StartsWith(phrase.Cue));
    }

    /// <summary>The talk window writes a letter in 0.08 seconds.</summary>
    [Theory]
    [InlineData("No.", 1, 2.5)]
    [InlineData("Where did you put the other half of the piano?", 4.7, 5.5)]
    [InlineData("It was under the bridge, behind the second bridge, and beside the third one, which isn't a bridge at all, but a very long cat.", 11, 12.5)]
    public void AVoiceLastsUntilItsPageHasBeenRead(string words, double shortest, double longest)
    {
        // The recorded phrase is one second of silence, so the whole length is 1 plus Rest, which
        // is counted in samples. The piano question has 46 characters, or 3.68 seconds of writing,
        // and must last from 4.7 to 5.5.
        const int Rate = 24000;
        var cue = VoiceStock.CueFor(known.Roles["Ann"], "sad", words);
        // CueFor returns a name with a last part after "_" that the phrase itself doesn't carry.
        // It is cut off here, and ForPages must then yield exactly one voice with the full name.
        var phrase = new Cue(cue[..cue.LastIndexOf('_')], [Vorbis.Encode(Sound.Silence(Rate, 1, Rate), 9)]);

        var voice = Assert.Single(VoiceStock.ForPages(phrase), voice => voice.Name == cue);
        Assert.InRange(1 + (double)voice.Rest / Rate, shortest, longest);
    }

    /// <summary>
    /// The faulty line stands third in the script, after Compile's header and "Ann: Fine.", hence
    /// a.play(3). That good line also puts Ann on stage, which makes "(Ann enters)" a mistake. Each
    /// case must give one fault and no others that follow from it.
    /// </summary>
    [Theory]
    [InlineData("Zed: Hello.", "'Zed' isn't in")]
    [InlineData("Ann grumpy: Hello.", "no face or motion 'grumpy'")]
    [InlineData("Ann: Hello. {dance} There.", "no face or motion 'dance'")]
    [InlineData("(place moon)", "no place 'moon'")]
    [InlineData("(music polka)", "no music 'polka'")]
    [InlineData("(sound gong)", "no sound 'gong'")]
    [InlineData("(Bo wears stage)", "no such costume")]
    [InlineData("(Ann enters)", "on stage already")]
    [InlineData("(You leaves)", "nor somebody with a figure")]
    [InlineData("Just words", "expected")]
    [InlineData("Ann: Hello {you}. {sad} Oh.", "can't change after")]
    [InlineData("Ann: {you} {you} {you} {you} {you} {you} {you} {you} {you} {you} {you}", "too long")]
    public void AMistakeNamesItsFileAndLine(string line, string complaint)
    {
        var fault = Assert.Single(Assert.Throws<BadAssetsException>(() => Compile("Ann: Fine.", line)).Faults);

        Assert.StartsWith("a.play(3)", fault);
        Assert.Contains(complaint, fault);
    }

    [Fact]
    public void ScriptsAndTablesMustNameEachOther()
    {
        File.WriteAllText(Path.Combine(folder, "a.play"), "== main001 cafe\nAnn: Booked.\n== main999 cafe\nAnn: Not booked.");
        var programme = Programme.Read(Path.Combine(Assets, "world")).Take(2);

        var faults = Assert.Throws<BadAssetsException>(() => StorySteps.Compile(folder, programme, known)).Faults;

        Assert.Equal(2, faults.Count);
        Assert.Contains(faults, fault => fault.Contains("main_stories.csv(3)") && fault.Contains("nobody has written 'main002'"));
        Assert.Contains(faults, fault => fault.Contains("a.play(3)") && fault.Contains("no table of the world names 'main999'"));
    }

    ScenarioSceneData Compile(params string[] lines) =>
        Director.Compile(Script.Parse("a.play", "== test cafe\n" + string.Join('\n', lines)).Single(), known);
}
