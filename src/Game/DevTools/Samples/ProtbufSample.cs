/*
 * Builds a menu screen with a column of buttons, a log that scrolls and a small animated cube. The
 * codec button works on the spot, the API buttons send the calls of this namespace and write when
 * the answer comes, and the plain HTTP button runs a coroutine around the client itself. All of
 * them end in writeLog, which adds lines to the shared content group that ClearLog empties.
 * MonotoneCube takes no part in this and only animates its faces.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.DevTools.DebugParts;
using HttpClient = Lanelight.Client.HttpClient;

namespace Lanelight.DevTools;

/// <summary>The smallest uses of the codec, of the API and of plain HTTP. Each button writes what happened into a log.</summary>
public sealed class ProtbufSample : Component
{
    const int LineLength = 64;
    const float LogHeight = 640, LineHeight = 24;

    readonly QovSerializer serializer = new();
    readonly QovProtoSerializer protoSerializer = new();
    readonly SceneObject content = Group("Lines").At(-370, LogHeight / 2);
    ScrollView scrollView = null!;

    public static IEnumerable<SceneObject> Build()
    {
        var sample = new ProtbufSample();
        // Needed before the frame is put together below, which places the parent of this scroll
        // area.
        sample.scrollView = ScrollArea("Log", 760, LogHeight, sample.content);
        var keys = Column(
            Key("Codec", sample.OnProtbufClick, 300),
            Key("List", sample.OnAPIProtoBufClick, 300),
            Key("Post", sample.OnPostExampleAPI, 300),
            Key("Put", sample.OnPutExampleAPI, 300),
            Key("Delete", sample.OnDeleteExampleAPI, 300),
            Key("Plain HTTP", sample.OnAPIPostClick, 300),
            Key("Clear", sample.ClearLog, 300));
        // The list holds on to one set of objects, so that the sample is added to the same frame
        // that is returned.
        var frame = MenuFrame.Build().ToList();
        frame[0].Child(nameof(DisplayLayerType.Layer_UI))!.AddChild(Group(nameof(ProtbufSample),
            keys.At(-450, 130),
            MonotoneCube.Template().At(-450, -220),
            Plate("Plate", 840, LogHeight + 40).At(200, 0),
            sample.scrollView.Object.Parent!.At(190, 0)).Add(sample));
        return frame;
    }

    public void OnProtbufClick()
    {
        var random = Random.Shared;
        var item = new ItemData { Key = $"Foo{random.Next(100)}", Name = $"Bar{random.Next(100)}", CreatedAt = 12345, Done = true };
        var bytes = serializer.Serialize(item);
        // The log shows the decoded item and not the first one, so a value lost on the way through
        // the bytes would be seen.
        var decoded = serializer.Deserialize<ItemData>(bytes);
        writeLog("############# QovSerializer ################", $"length:{bytes.Length}");
        writeLog(decoded.Key, decoded.Name, decoded.CreatedAt, decoded.Done);
        writeLog("############# Json ################", JsonMapper.ToJson(decoded));

        var (key, writer) = (protoSerializer.GetKeyImpl(typeof(ItemData)), new ProtoWriter());
        protoSerializer.Serialize(key, item, writer);
        // Replaces the result of the first serializer, so the last lines show what this one read
        // from its own bytes.
        decoded = (ItemData)protoSerializer.Deserialize(key, null, new ProtoReader(writer.ToArray()))!;
        writeLog("############# QovProtoSerializer ################", decoded.Key, decoded.Name, decoded.CreatedAt, decoded.Done);
    }

    public void OnAPIProtoBufClick() => new GetExampleDataListAPI(new() { offset = 0, limit = 10 }).Execute(request =>
    {
        WriteOutcome(request.HttpInfo);
        writeLog("######## ExampleResponse ########");
        // A call without a response goes through the empty list and leaves just the outcome and
        // the heading in the log.
        foreach (var (_, record) in request.Response?.entries ?? [])
            writeLog($"[id]:{record.id}", $"[num]:{record.num}", $"[text]:{record.text}");
    });

    public void OnPostExampleAPI() =>
        new PostExampleDataAPI(new() { num = 123, text = "Pellorand123" }).Execute(request => WriteOutcome(request.HttpInfo));

    /// <summary>
    /// The first 5 goes into the path and the second into the body; they name the same record.
    /// </summary>
    public void OnPutExampleAPI() =>
        new PutExampleDataAPI(5, new() { id = 5, num = 7, text = "Pellorand" }).Execute(request => WriteOutcome(request.HttpInfo));

    public void OnDeleteExampleAPI() => new DeleteExampleDataAPI(37).Execute(request => WriteOutcome(request.HttpInfo));

    public void OnAPIPostClick() => StartRoutine(postAPI());

    public void ClearLog()
    {
        // Reads the children afresh each round and ends when none is left. It relies on DestroyNow
        // taking the child out at once; with a later removal the loop would not end.
        while (content.Children is [.., var last])
            last.DestroyNow();
        // Moves by the opposite of its present offset and so back to 0, or the first new lines
        // could lie out of view.
        scrollView.Move(-scrollView.Object.Y);
    }

    /// <summary>User and password go in a header, so that no address that is logged holds them.</summary>
    IEnumerator postAPI()
    {
        var http = new HttpClient();
        http.Request(SampleLogin.Address ?? $"{ClientConfig.ApiUrlBase}example", "GET", null,
            [new("Content-Type", "application/json"), new("Authorization", SampleLogin.Authorization)]);
        // Nothing of the answer may be read before this wait is over.
        yield return http.WaitForResponse();
        WriteOutcome(http);
        // Each byte is a value of its own and so gets its own line, without padding: 10 is written
        // as 0xA. Without a body no line is added.
        writeLog([.. (http.ResponseBytes ?? []).Select(value => $"0x{value:X}")]);
        // The text is parsed only after a success, since the answer to a failed request may not be
        // JSON.
        if (http.ResultInfo.HttpStatus == HttpResult.Status.Success)
            writeLog(http.ResponseText, JsonMapper.ToObject<ExampleJson>(http.ResponseText)?.userId);
    }

    void WriteOutcome(HttpClient http) => writeLog(http.RequestURL,
        $"code:{http.ResultInfo.StatusCode}", $"message:{http.ResultInfo.StatusMessage}", $"kind:{http.ResultInfo.HttpStatus}");

    /// <summary>A line for each value, and more for a long one.</summary>
    void writeLog(params object?[] values)
    {
        // An answer can arrive after the page has been left, when there is no log to write into.
        if (!this.Exists())
            return;
        // A text of 150 characters becomes pieces of 64, 64 and 22, while null or an empty text
        // gives no piece and so no line. The count of children grows with each line, which sets
        // the first at -12, the next at -36 and so on.
        foreach (var piece in values.SelectMany(value => $"{value}".Chunk(LineLength)))
            content.AddChild(Label("Line", Type.Row.Sized(18), new string(piece)).AsWritten().ToTheRight()
                .At(0, -LineHeight * (content.Children.Count + 0.5f)));
        // Comes after the loop, because the new lines change how far there is to scroll.
        scrollView.ScrollTo(1);
    }
}

/// <summary>A cube that fades from its colours to grey and back, two seconds each way.</summary>
static class MonotoneCube
{
    const float Side = 110;

    public static SceneObject Template()
    {
        Color[] colors = [Palette.Sun, Palette.Pink, Palette.Sky];
        var faces = colors.Select(color => Fill("Face", color, Side, Side)).ToArray();
        // Select hands each face its index as well, which Rhombus takes as the side to turn to.
        var cube = Group("Cube", [.. faces.Select(Rhombus)]);
        cube.Animate(0, 1, 2, UpdateInfluence, Ease.Linear).Repeat(LoopMode.PingPong);
        return cube;

        void UpdateInfluence(float influence)
        {
            foreach (var (face, color) in faces.Zip(colors))
            {
                // The weights add up to 1, so white stays white and a grey keeps its brightness,
                // while pure green turns to a grey of 0.59.
                var grey = (0.3f * color.R) + (0.59f * color.G) + (0.11f * color.B);
                // Blends from the stored colour and not from the face's present one, so each way
                // back ends in the full colour.
                face.Color = Color.Blend(color, new Color(grey, grey, grey), influence);
            }
        }
    }

    /// <summary>A square that stands on a corner, flattened and turned about that corner: three of them make a cube.</summary>
    static SceneObject Rhombus(Image face, int side)
    {
        (face.Pivot, face.Object.Rotation) = (Vector2.Zero, 45);
        // Squeezing and turning need a group each: the face must stand on its corner before it is
        // flattened, and be flat before it is turned. The factor 1/√3 widens the corner at the
        // pivot from 90 to 120 degrees, so three such sides close the full 360 without a gap.
        var flattened = Group("Flattened", face);
        flattened.Scale = new Vector2(1, 1 / MathF.Sqrt(3));
        var turned = Group("Side", flattened);
        turned.Rotation = 120 * side;
        return turned;
    }
}
