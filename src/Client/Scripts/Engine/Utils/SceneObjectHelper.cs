/*
 * Builds scene objects from templates, puts them under a parent and offers lookups and changes on
 * the tree. The creating methods load a template by path or take one, then pass Instantiate a
 * callback that calls Place, which gives the new object its parent's layer and a plain position,
 * rotation and scale. Stretching or scaling to the parent follows in the same callback. A null
 * template ends the chain early, so callers must expect null. The other methods search for nodes
 * and components, clear children or switch graphics to grey.
 */
using System.Reflection;
using System.Runtime.Serialization;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>Makes objects from templates and places them. A template that is missing gives none, never an error.</summary>
public static class SceneObjectHelper
{
    public const string GrayscaleMaterial = "Materials/GrayscaleMat";

    /// <summary>
    /// Nothing is made when the path yields no template. The position is local to the parent.
    /// </summary>
    public static SceneObject? CreateUI(string path, SceneObject? parent = null, Vector3 pos = default) =>
        Assets.Load<Template>(path)?.Instantiate(parent, made => Place(made, pos));

    public static T? CreateUI<T>(string path, SceneObject? parent = null, Vector3 pos = default) where T : class =>
        CreateUI(path, parent, pos)?.Get<T>();

    public static T? CreateUI<T>(Template? template, SceneObject? parent = null, Vector3 pos = default) where T : class =>
        template?.Instantiate(parent, made => Place(made, pos)).Get<T>();

    public static T? CreateStretchUI<T>(string path, SceneObject parent) where T : class =>
        CreateStretchUI<T>(Assets.Load<Template>(path), parent);

    public static T? CreateStretchUI<T>(Template? template, SceneObject parent) where T : class => template?.Instantiate(parent, made =>
    {
        Place(made);
        made.FillParent();
    }).Get<T>();

    public static T? CreateScaleToParentUI<T>(string path, SceneObject parent, bool forceSquare = false) where T : class =>
        CreateScaleToParentUI<T>(Assets.Load<Template>(path), parent, forceSquare);

    /// <summary>
    /// With a parent of 200 by 100 and an object of 100 by 100 the scale is (2, 1), which distorts
    /// it; forceSquare takes the smaller factor for both axes, here (1, 1), so it keeps its
    /// proportions and fits inside.
    /// </summary>
    public static T? CreateScaleToParentUI<T>(Template? template, SceneObject parent, bool forceSquare = false) where T : class =>
        template?.Instantiate(parent, made =>
        {
            Place(made);
            // Must follow Place, which sets the scale back to 1.
            var scale = parent.Size / made.Size;
            made.LocalScale = new Vector3(forceSquare ? new Vector2(Math.Min(scale.X, scale.Y)) : scale, 1);
        }).Get<T>();

    public static void CreateInstance(Template? template, SceneObject? parent) => AddChild(parent, template);

    public static SceneObject AddChild(SceneObject? parent) => Place(new SceneObject("Object", parent));

    public static SceneObject? AddChild(SceneObject? parent, Template? template) => template?.Instantiate(parent, made => Place(made));

    /// <summary>
    /// Without a parent the child is returned untouched. With one it loses its old position,
    /// rotation and scale.
    /// </summary>
    public static SceneObject AddChild(SceneObject? parent, SceneObject child)
    {
        if (parent is null) return child;
        child.SetParent(parent);
        // Place reads the layer from the parent, so it has to come after SetParent.
        return Place(child);
    }

    /// <summary>
    /// Unlike AddChild this skips Place, so the child keeps its place in the world and its own
    /// layer isn't set here.
    /// </summary>
    public static void addUI(SceneObject parrent, SceneObject child) => child.SetParent(parrent, keepWorldPlace: true);

    public static Image CreateImage(string imageName, SceneObject parent)
    {
        // One name serves as both the object's name and the key of its sprite.
        var image = new SceneObject(imageName, parent).Add(new Image { Sprite = SpritesCache.GetSpriteFrame(imageName) });
        image.SetNativeSize();
        image.Node.LocalPosition = default;
        return image;
    }

    /// <summary>The children go at the end of the frame.</summary>
    public static void ClearUI(SceneObject node) => node.DestroyChildren();

    public static void ClearImmediateUI(SceneObject node)
    {
        // Copied to a list first, because destroying a child at once can change the collection
        // being walked. The last child goes first.
        foreach (var child in node.Children.Reverse().ToList()) child.DestroyNow();
    }

    public static void UIStretchFullscreen(SceneObject uiT)
    {
        // The search starts at the parent and falls back on the display's size when there is no
        // canvas above.
        uiT.Size = FindInParents<Canvas>(uiT.Parent)?.Node.Size ?? Display.Size;
        uiT.AnchoredPosition = default;
    }

    public static SceneObject? GetChildByName(SceneObject node, string name) => node.Child(name);

    /// <summary>The object itself or an active one below it.</summary>
    public static SceneObject? FindChild(SceneObject parent, string name) =>
        parent.Tree().FirstOrDefault(node => node.Name == name && (node.IsActive || node == parent));

    public static SceneObject GetOrCreateSceneObject(string name) => World.Find(name) ?? new SceneObject(name);

    public static List<T> FindActive<T>() => [.. World.Roots.SelectMany(root => root.GetAllInChildren<T>(hiddenToo: false))];

    public static T? FindInParents<T>(SceneObject? go) where T : class => go?.GetInParents<T>();

    /// <summary>
    /// The shift binds tighter than the and: for layer 3 a mask of 8 gives 8 &gt;&gt; 3 = 1, so the
    /// camera matches. The first match wins, and null means none.
    /// </summary>
    public static Camera? FindCameraForLayer(int layer) => FindActive<Camera>().Find(camera => (camera.LayerMask >> layer & 1) != 0);

    /// <summary>The canvas knows one material besides the plain one, which is none: <see cref="GrayscaleMaterial"/>.</summary>
    public static void ChangeMaterial(SceneObject target, string? mat)
    {
        // Any other name, or null, turns grey off, which is how MakeGray is undone.
        foreach (var graphic in target.GetAll<Graphic>().Concat(target.GetAllInChildren<Graphic>(hiddenToo: false)))
            graphic.Grey = mat == GrayscaleMaterial;
    }

    public static void MakeGray(SceneObject target) => ChangeMaterial(target, GrayscaleMaterial);

    /// <summary>Where an object lies on the main canvas.</summary>
    public static Vector2 GetUIPosition(SceneObject rectT) => SceneManager.Instance.mainCanvas.Node.ToLocal(rectT.Position).XY();

    /// <summary>The members of an enumeration by their declared names, or by their own where none is declared.</summary>
    public static Dictionary<string, T> GetEnumValueDictionary<T>() where T : struct, Enum =>
        typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(
            member => member.GetCustomAttribute<EnumMemberAttribute>()?.Value
                ?? member.GetCustomAttribute<JsonStringEnumMemberNameAttribute>()?.Name ?? member.Name,
            member => (T)member.GetValue(null)!);

    static SceneObject Place(SceneObject node, Vector3 pos = default)
    {
        // An object without a parent keeps the layer it has.
        node.Layer = node.Parent?.Layer ?? node.Layer;
        node.LocalPosition = pos;
        node.LocalRotation = Quaternion.Identity;
        node.Scale = 1;
        return node;
    }
}
