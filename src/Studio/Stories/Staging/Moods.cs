namespace Lanelight.Studio.Stories;

/// <summary>What goes with a face: the tone of the voice, and what the body does when the script names no motion.</summary>
static class Moods
{
    /// <summary>An empty gesture keeps still, so that nobody moves on every line.</summary>
    sealed record Mood(string Tone, params string[] Gestures);

    static readonly Mood Plain = new("serious", "");

    static readonly Dictionary<string, Mood> ByFace = new()
    {
        ["neutral"] = new("serious", "", "explain", ""),
        ["smile"] = new("smile", "nod", "explain", "tilt"),
        ["laugh"] = new("laugh", "laugh"),
        ["wink"] = new("wink", "lean", "tilt"),
        ["serious"] = new("serious", "nod", "", "arms_crossed"),
        ["sad"] = new("sad", "look_down", "sigh"),
        ["surprised"] = new("surprised", "startle"),
        ["angry"] = new("angry", "hips", "stomp"),
        ["shy"] = new("shy", "look_away", "fidget", "scratch_head"),
        ["worried"] = new("sad", "fidget", "look_down"),
        ["thinking"] = new("serious", "think", "tilt"),
        ["smug"] = new("wink", "hips", "chest"),
        ["sleepy"] = new("shy", "yawn"),
        ["gentle"] = new("smile", "tilt", "", "nod"),
        ["excited"] = new("laugh", "hop", "cheer", "lean"),
        ["crying"] = new("sad", "cry"),
        ["pout"] = new("angry", "arms_crossed", "look_away"),
    };

    public static string ToneOf(string face) => ByFace.GetValueOrDefault(face, Plain).Tone;

    /// <summary>A face's gestures take turns.</summary>
    public static string GestureFor(string face, int turn)
    {
        var gestures = ByFace.GetValueOrDefault(face, Plain).Gestures;
        return gestures[turn % gestures.Length];
    }
}
