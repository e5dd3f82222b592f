/*
 * Lets a tester step through half-figure bundles found in the content folder and play their
 * motions, faces and a voice line. OnStart gathers the keys; Turn and ChangeCostume pick an index,
 * and Choose passes it to Show, which loads the model and fills the button lists once the model is
 * there. The index "shown" decides what Key yields, and Key in turn decides the person, the
 * costume and the voice. The twin loads through the same Show.
 */
using System.Collections;
using Lanelight.Content;

namespace Lanelight.DevTools;

/// <summary>Any half-figure in any costume, with each motion and each face, and a spoken line.</summary>
sealed class HalfFigurePage : Component
{
    const int Columns = 5;
    const float ButtonWidth = 138, ButtonRow = 40;

    readonly VaskDeformModel figure = new();
    readonly Label name = Label("Key", Type.Heading);
    readonly SceneObject motions = Group("Motions"), faces = Group("Faces");
    VaskDeformModel? twin;
    string[] keys = [];
    int shown;

    /// <summary>
    /// Needs a filled keys array and a valid index. The first three characters are the person's
    /// number, the rest the costume.
    /// </summary>
    string Key => keys[shown];

    public static SceneObject Template()
    {
        var page = new HalfFigurePage();
        return Group("Half-figures",
            new SceneObject("Figure", page.figure).At(-400, 0),
            Group("Sheet",
                Plate("Plate", 770, 650),
                RoundButton("Earlier", "thin_left").Calls(() => page.Turn(-1)).At(-330, 275),
                page.name.At(-205, 275),
                RoundButton("Later", "thin_right").Calls(() => page.Turn(1)).At(-80, 275),
                Button("Costume", Look.Second, "Costume", 130, SmallButtonHeight).Calls(page.ChangeCostume).At(30, 275),
                Button("Twin", Look.Second, "Twin", 120, SmallButtonHeight).Calls(page.ToggleTwin).At(165, 275),
                Button("Speak", Look.Primary, "Speak", 120, SmallButtonHeight).Calls(page.Speak).At(295, 275),
                Label("MotionsTitle", Type.Caption, "Motions").ToTheRight().At(-355, 218),
                page.motions.At(0, 180),
                Label("FacesTitle", Type.Caption, "Faces").ToTheRight().At(-355, -122),
                page.faces.At(0, -160)).At(265, -40))
            .Add(page);
    }

    protected override void OnStart()
    {
        var bundles = Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "deform", "chara"));
        // The ordinal order puts the costumes of one person next to each other, which
        // ChangeCostume depends on.
        keys = [.. bundles.Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal)];
        Choose(0);
    }

    /// <summary>To the everyday clothes of the next or the previous person.</summary>
    void Turn(int by)
    {
        var people = keys.Select(key => key[..3]).Distinct().ToList();
        var next = people[(people.IndexOf(Key[..3]) + by + people.Count) % people.Count];
        // Each person needs a "_casual" bundle, as the index found goes straight to Choose.
        Choose(Array.IndexOf(keys, $"{next}_casual"));
    }

    /// <summary>
    /// Moves on while the next key has the same person, otherwise returns to the casual clothes.
    /// With 001_casual, 001_stage, 002_casual, a press at 001_stage leads back to 001_casual.
    /// </summary>
    void ChangeCostume() =>
        Choose(keys[(shown + 1) % keys.Length][..3] == Key[..3] ? shown + 1 : Array.IndexOf(keys, $"{Key[..3]}_casual"));

    void Choose(int index)
    {
        // Set first, because the label and the load both read Key.
        shown = index;
        name.Text = Key;
        StartRoutine(Show(figure));
    }

    IEnumerator Show(VaskDeformModel model) => model.LoadModelFromLocalCache(Key, _ =>
    {
        model.Voice!.SetLipSyncParam(true, 1, VaskDeformVoice.Mouth);
        // Made transparent before rendering is turned on, so the model fades in instead of popping
        // up.
        model.SetOpacity(0);
        model.FadeOpacity(1, VaskDeformModel.FADE_OPACITY_TIME);
        model.IsRender = true;
        // The buttons act on figure, not on model, so they still drive the first figure when the
        // twin's load has called List.
        List(motions, model.Motion!.GetMotionNameList(), motion => figure.Motion?.ChangeMotion(motion));
        List(faces, model.Expression!.GetMotionNameList(), face => figure.Expression?.ChangeMotion(face));
    });

    /// <summary>A second model of the same member; when it goes, with its bundles, the first must stay whole.</summary>
    void ToggleTwin()
    {
        if (twin.Exists())
        {
            // The model is destroyed before its bundles are unloaded, and its object goes last.
            twin.Destroy();
            twin.UnloadAssetBundles();
            twin.Object.Destroy();
            return;
        }
        twin = new VaskDeformModel { modelScale = 1.5f };
        Object.AddChild(new SceneObject("Second", twin).At(-580, -170).SetLayerBelow(RenderLayer.UI));
        StartRoutine(Show(twin));
    }

    void Speak() => StartRoutine(Speak(uint.Parse(Key[..3])));

    IEnumerator Speak(uint characterId)
    {
        var bundle = AssetBundleNames.GetSystemDeformVoiceBundleName(characterId);
        // A bundle already loaded is not loaded again, so the line can start without a wait.
        if (!SoundManager.Instance.IsSoundBundleLoaded(bundle))
            yield return SoundManager.Instance.LoadSoundBundleAsync(bundle);
        // Checked after the wait, since the figure may not have loaded. Member 11 asks for
        // "voice_011_smile".
        if (figure.IsLoadSuccess)
            figure.Motion!.ChangeMotion("explain", $"voice_{characterId:D3}_smile", 1);
    }

    static void List(SceneObject parent, string[] names, Action<string> choose)
    {
        // Starts at the number of buttons already there, so a later load adds just the missing
        // ones: 12 buttons and 15 names add indexes 12 to 14.
        for (var i = parent.Children.Count; i < names.Length; i++)
        {
            // A copy for this round; the loop variable itself is shared by the lambdas and would
            // have moved on by the time of a tap.
            var name = names[i];
            // Index 8 is column 3 of row 1: x = (3 - 2) * 144 = 144, y = -43.
            parent.AddChild(Button(name, Look.Quiet, name, ButtonWidth, ButtonRow - 4).Sounds(ClickSEType.None).Calls(() => choose(name))
                .At((i % Columns - Columns / 2) * (ButtonWidth + 6), -(i / Columns) * (ButtonRow + 3))
                    .Object.SetLayerBelow(RenderLayer.UI));
        }
    }
}
