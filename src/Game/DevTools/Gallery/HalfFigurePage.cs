using System.Collections;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.DevTools;

/// <summary>Any half-figure in any costume, with each motion and each face, and a spoken line.</summary>
sealed class HalfFigurePage : Component
{
    const string Guest = "026_casual";
    const int Columns = 5;
    const float ButtonWidth = 138, ButtonRow = 40;

    readonly VaskDeformModel figure = new();
    readonly Label name = Label("Key", Type.Heading);
    readonly SceneObject motions = Group("Motions"), faces = Group("Faces");
    VaskDeformModel? twin;
    string[] keys = [];
    int shown;

    string Key => keys[shown];

    public static SceneObject Template()
    {
        var page = new HalfFigurePage();
        return Group("Half-figures",
            new SceneObject("Figure", page.figure).At(-400, 0),
            Group("Sheet",
                Plate("Plate", 770, 650),
                RoundButton("Earlier", "thin_left").Calls(() => page.Turn(-1)).At(-330, 275),
                page.name.At(-190, 275),
                RoundButton("Later", "thin_right").Calls(() => page.Turn(1)).At(-50, 275),
                Button("Speak", Look.Primary, "Speak", 160, SmallButtonHeight).Calls(page.Speak).At(100, 275),
                Button("Twin", Look.Second, "Twin", 160, SmallButtonHeight).Calls(page.ToggleTwin).At(275, 275),
                Label("MotionsTitle", Type.Caption, "Motions").ToTheRight().At(-355, 218),
                page.motions.At(0, 180),
                Label("FacesTitle", Type.Caption, "Faces").ToTheRight().At(-355, -122),
                page.faces.At(0, -160)).At(265, -40))
            .Add(page);
    }

    protected override void OnStart()
    {
        MasterDataManager.UseBuiltTables();
        keys = [.. MasterDataManager.Instance.CostumeMap!.entries!.Values.Select(costume => costume.assetBundleName!), Guest];
        Turn(0);
    }

    void Turn(int by)
    {
        shown = (shown + by + keys.Length) % keys.Length;
        name.Text = Key;
        StartRoutine(Show(figure));
    }

    IEnumerator Show(VaskDeformModel model) => model.LoadModelFromLocalCache(Key, _ =>
    {
        model.Voice!.SetLipSyncParam(true, 1, VaskDeformVoice.Mouth);
        model.SetOpacity(0);
        model.FadeOpacity(1, VaskDeformModel.FADE_OPACITY_TIME);
        model.IsRender = true;
        List(motions, model.Motion!.GetMotionNameList(), motion => figure.Motion?.ChangeMotion(motion));
        List(faces, model.Expression!.GetMotionNameList(), face => figure.Expression?.ChangeMotion(face));
    });

    /// <summary>A second model of the same member; when it goes, with its bundles, the first must stay whole.</summary>
    void ToggleTwin()
    {
        if (twin.Exists())
        {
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
        if (!SoundManager.Instance.IsSoundBundleLoaded(bundle))
            yield return SoundManager.Instance.LoadSoundBundleAsync(bundle);
        if (figure.IsLoadSuccess)
            figure.Motion!.ChangeMotion("explain", $"voice_{characterId:D3}_smile", 1);
    }

    static void List(SceneObject parent, string[] names, Action<string> choose)
    {
        for (var i = parent.Children.Count; i < names.Length; i++)
        {
            var name = names[i];
            parent.AddChild(Button(name, Look.Quiet, name, ButtonWidth, ButtonRow - 4).Sounds(ClickSEType.None).Calls(() => choose(name))
                .At((i % Columns - Columns / 2) * (ButtonWidth + 6), -(i / Columns) * (ButtonRow + 3)).Object.SetLayerBelow(RenderLayer.UI));
        }
    }
}
