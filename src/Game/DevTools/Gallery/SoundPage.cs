/*
 * Plays a piece of music with a level gauge and a clock, and offers buttons for up to 24 cues.
 * Player holds both sound sources; it makes the cue buttons when it starts and refreshes the gauge
 * and clock in each update. Both sounds get their bank from Bank, which loads it at first use.
 */
using Lanelight.Content;

namespace Lanelight.DevTools;

/// <summary>Music with its level, and every cue of the play at a tap.</summary>
static class SoundPage
{
    public static SceneObject Template()
    {
        var meter = Gauge("Level", 480, 18);
        var time = Label("Time", Type.Strong, "0.0").At(0, -40);
        var page = new Player { Meter = meter, Time = time };
        return Group("Sound",
            KitPage.Sheet("Music", 0, 150, 1254, 200,
                Button("Play", Look.Primary, "Play", 180).Calls(page.PlayMusic).At(-480, -20),
                Button("Pause", Look.Quiet, "Pause", 180).Calls(page.PauseMusic).At(-280, -20),
                meter.At(140, 0), time.At(140, -40)),
            KitPage.Sheet("Cues", 0, -150, 1254, 340, Group("Buttons")))
        .Add(page);
    }

    sealed class Player : Component
    {
        const string Music = "sound/salt-and-citrus";
        const string Taps = "sound/ingame";

        readonly SoundSource music = new();
        /// <summary>
        /// A source apart from the music, so that a tap leaves the music playing.
        /// </summary>
        readonly SoundSource taps = new(layers: 8);

        public required GaugeController Meter { get; init; }

        public required Label Time { get; init; }

        public void PlayMusic()
        {
            // A paused piece goes on where it was; otherwise the bank's first cue is played, or
            // nothing if there is no bank or it is empty.
            if (music.IsPaused)
                music.Resume();
            else if (Bank(Music) is { Cues: [var first, ..] })
                music.Play(Music, first);
        }

        public void PauseMusic() => music.Pause();

        protected override void OnStart()
        {
            // Without a bank the sheet stays empty.
            if (Bank(Taps) is not { } bank)
                return;
            var place = 0;
            foreach (var cue in bank.Cues.Take(24))
            {
                // Six buttons to a row: place 7 is column 1 of row 1, at x = -300 and y = 14. The
                // path is made of the sheet's title and the group's name in Template, so the three
                // must agree.
                Object.Find("Cues/Buttons")!.AddChild(Button(cue, Look.Quiet, cue, 190, SmallButtonHeight)
                    .Sounds(ClickSEType.None).Calls(() => taps.Play(Taps, cue))
                    .At(-500 + place % 6 * 200, 70 - place / 6 * 56).Object.SetLayerBelow(RenderLayer.UI));
                place++;
            }
        }

        protected override void OnUpdate()
        {
            // The level is shown fourfold and cut off at 1, so a level of 0.25 already fills the
            // gauge.
            Meter.Init(0, 1, MathF.Min(1, music.Level * 4));
            Time.Text = $"{music.Time:0.0} s";
        }

        /// <summary>
        /// Turning to another page disables this one, and the music must not go on there.
        /// </summary>
        protected override void OnDisable() => music.Stop();

        static SoundBank? Bank(string name)
        {
            // A bank that the mixer already knows is used again rather than loaded twice.
            if (Mixer.Main.Find(name) is { } known)
                return known;
            return SoundManager.ReadCueSheets(name) is [var first, ..] ? Mixer.Main.Load(name, first.Sheet) : null;
        }
    }
}
