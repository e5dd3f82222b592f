/*
 * Shows one member as a running small figure and as eight stills that halt at successive moments
 * of the same motion. The arrow buttons change the member, costume or motion in Chooser. A new
 * member or costume goes through Dress, which loads the atlas and then calls Restart; a new motion
 * or the instrument goes to Restart directly. Restart copies the running figure's atlas and
 * instrument to the stills, so Running is the one to change first.
 */
using Lanelight.Content;

namespace Lanelight.DevTools;

/// <summary>Anybody as a small figure, in any costume and any motion: once running, and stopped at eight moments.</summary>
static class SmallFigurePage
{
    const int People = 26, Moments = 8;

    public static SceneObject Template()
    {
        // Eight stills, 152 apart, run from -532 to 532 and so stand centred on the sheet.
        var stills = Enumerable.Range(0, Moments).Select(i => Figure($"Still{i}", 0.72f).At(-532 + i * 152, -128)).ToArray();
        var page = new Chooser { Running = Figure("Running", 0.92f), Stills = stills };
        return Group("Small figures",
            KitPage.Sheet("Choice", -327, 128, 600, 330,
                Row("Member", page.MemberName, page.TurnMember).At(0, 66),
                Row("Costume", page.CostumeName, page.TurnCostume).At(0, 4),
                Row("Motion", page.MotionName, page.TurnMotion).At(0, -58),
                Button("Instrument", Look.Quiet, "Instrument", 236, SmallButtonHeight).Calls(page.SwitchInstrument).At(0, -122)),
            KitPage.Sheet("Running", 310, 128, 634, 330, page.Running.At(60, -142)),
            KitPage.Sheet("", 0, -205, 1254, 300, [.. stills.Select(still => still.Object)]))
        .Add(page);
    }

    static SDFigure Figure(string name, float size) => Group(name).Sized(size).Put(new SDFigure());

    static SceneObject Row(string name, Label shown, Action<int> turn) => Group(name,
        RoundButton("Previous", "thin_left").Calls(() => turn(-1)).At(-220, 0),
        shown,
        RoundButton("Next", "thin_right").Calls(() => turn(1)).At(220, 0));

    sealed class Chooser : Component
    {
        /// <summary>Seconds between two plays of a motion that isn't a cycle.</summary>
        const float Pause = 0.6f, SecondsPerBeat = 0.5f;

        /// <summary>
        /// Counts from 1, unlike the costume and the motion, which are indexes from 0.
        /// </summary>
        int member = 1;
        int costume;
        int motion;
        /// <summary>
        /// Seconds since a motion that isn't a cycle came to its end.
        /// </summary>
        float rested;
        float beats;

        public required SDFigure Running { get; init; }

        public required SDFigure[] Stills { get; init; }

        public Label MemberName { get; } = Label("Name", Type.Strong);

        public Label CostumeName { get; } = Label("Name", Type.Strong);

        public Label MotionName { get; } = Label("Name", Type.Strong);

        /// <summary>
        /// OnStart reads this before the first Dress, so the skeleton has to be available without
        /// an atlas.
        /// </summary>
        SkeletalAnimation[] Motions => Running.Skeleton.Data.File.Animations;

        /// <summary>The bundles that this member has: the one for the town, then those for the stage.</summary>
        string[] Costumes =>
        [
            $"sdchara/{member:D5}",
            .. Enumerable.Range(1, 9)
                .Select(number => AssetBundleNames.GetLiveSDCharacterBundleName($"sd{member:D3}{number:D3}"))
                .Where(bundle => File.Exists(ContentFolder.FileOf(bundle))),
        ];

        public void TurnMember(int by)
        {
            // Shifts to a count from 0 for the wrap and back again: member 1 and -1 give (0 - 1 +
            // 26) % 26 + 1 = 26.
            member = (member - 1 + by + People) % People + 1;
            // Members have different numbers of costumes. Costumes already belongs to the new
            // member here, so index 4 becomes 2 if there are three. The town bundle is listed
            // without a check, so the length is at least 1.
            costume = Math.Min(costume, Costumes.Length - 1);
            Dress();
        }

        public void TurnCostume(int by)
        {
            costume = (costume + by + Costumes.Length) % Costumes.Length;
            Dress();
        }

        public void TurnMotion(int by)
        {
            motion = (motion + by + Motions.Length) % Motions.Length;
            Restart();
        }

        public void SwitchInstrument()
        {
            // Changed on the running figure alone; Restart hands it on to the stills.
            Running.HoldsInstrument = !Running.HoldsInstrument;
            Restart();
        }

        protected override void OnStart()
        {
            // The motion is chosen before Dress, because Restart uses it as an index. The skeleton
            // must have a motion called "Walk".
            motion = Array.FindIndex(Motions, known => known.Name == "Walk");
            Dress();
        }

        protected override void OnUpdate()
        {
            // Still i runs until the middle of its eighth and then stops: still 0 at 0.0625 of the
            // motion, still 7 at 0.9375. Play sets them going again, as their time is then below
            // the mark.
            for (var i = 0; i < Stills.Length; i++)
                Stills[i].Speed = Stills[i].NormalizedTime < (i + 0.5f) / Stills.Length ? 1 : 0;
            // Stays 0 for a cycle or while the motion is playing, and adds up after its end. Past
            // Pause the motion is played again, which brings the time below 1 and the count back
            // to 0.
            rested = Motions[motion].IsCycle || Running.NormalizedTime < 1 ? 0 : rested + Time.Delta;
            if (rested > Pause)
                Running.Play(Motions[motion].Name);
            // Two beats pass per second. The count goes on without an instrument too, so taking
            // one up joins the running beat.
            beats += Time.Delta / SecondsPerBeat;
            if (Running.HoldsInstrument)
                Running.KeepTime(beats, SecondsPerBeat);
            else
                Running.StopPlaying();
        }

        void Dress()
        {
            var loader = AssetLoaderManager.Instance.CreateAssetLoader(Costumes[costume]);
            // The town bundle, index 0, names its atlas differently from the stage bundles.
            Running.Atlas = loader.LoadResource<SkeletonAtlas>(costume == 0 ? "atlas" : SDFigure.AssetName);
            AssetLoaderManager.Instance.Dispose(loader, false);
            (MemberName.Text, CostumeName.Text) = ($"Member {member}", Costumes[costume]);
            Restart();
        }

        void Restart()
        {
            MotionName.Text = Motions[motion].Name;
            // Running comes last and receives its own values back, which changes nothing; the
            // point for it is the Play call, which starts it together with the stills.
            foreach (var figure in Stills.Append(Running))
            {
                (figure.Atlas, figure.HoldsInstrument) = (Running.Atlas, Running.HoldsInstrument);
                figure.Play(Motions[motion].Name);
            }
        }
    }
}
