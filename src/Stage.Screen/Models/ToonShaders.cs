namespace Stage.Screen;

/// <summary>The monsters' look: vinyl toys under a warm lamp. Light is reckoned as the viewer sees it, with z towards them.</summary>
static class ToonShaders
{
    // The frame is the middle of what a cell of the sheet shows, and what carries canvas units to its sides at -1 and 1.
    const string Corners = """
        #version 330 core
        layout(location = 0) in vec3 cornerPosition; layout(location = 1) in vec3 cornerNormal;
        layout(location = 2) in vec4 cornerColor; layout(location = 3) in vec4 cornerPaint; layout(location = 4) in vec2 cornerUv;
        uniform vec4 frame;
        vec4 framed(vec3 point) { return vec4((point.xy - frame.xy) * frame.zw, point.z / -8192.0, 1.0); }

        """;

    const string Light = """
        #version 330 core
        noperspective in vec3 normal; noperspective in vec4 color; noperspective in vec4 paint; noperspective in vec2 uv;
        out vec4 result;
        uniform vec3 tint; uniform vec3 glow; uniform float stone;
        const vec3 lamp = vec3(-0.404, 0.605, 0.686), halfway = vec3(-0.22, 0.329, 0.918);

        // Two soft steps: full light, half shade, and a cool deep shade.
        vec3 lighted(vec3 base, float lit) {
            vec3 shade = mix(vec3(0.62, 0.54, 0.78), vec3(0.82, 0.74, 0.88), smoothstep(0.16, 0.34, lit));
            return base * mix(shade, vec3(0.97, 0.95, 0.93) + 0.1 * lit, smoothstep(0.46, 0.58, lit));
        }
        vec4 tinted(vec3 shown) {
            shown = mix(shown, vec3(1.0, 0.97, 1.08) * (0.6 + 1.5 * dot(shown, vec3(0.3, 0.55, 0.15))), stone);
            return vec4(min(shown * tint + glow, 1.0), 1.0);
        }

        """;

    public const string Vertex = Corners + """
        noperspective out vec3 normal; noperspective out vec4 color; noperspective out vec4 paint; noperspective out vec2 uv;
        void main() {
            normal = cornerNormal; color = cornerColor; paint = cornerPaint; uv = cornerUv;
            gl_Position = framed(cornerPosition);
        }
        """;

    // Software runs every line of a shader for every pixel, whatever it is asked. So each kind of skin has its own.
    const string Vinyl = Light + """
        uniform vec3 rim; uniform float gloss; uniform float jelly;
        vec3 finished(vec3 shown, vec3 base, vec3 n, float lit, float edge);
        void main() {
            vec3 n = normalize(normal);
            float soft = fwidth(paint.w) * 0.8 + 0.0008;
            vec3 base = mix(paint.rgb, color.rgb, smoothstep(-soft, soft, paint.w));
            float lit = dot(n, lamp) * 0.5 + 0.5, edge = 1.0 - max(n.z, 0.0), glint = dot(n, halfway);
            vec3 shown = lighted(base, lit) * mix(vec3(0.56, 0.44, 0.62), vec3(1.0), smoothstep(0.05, 0.85, color.a));
            shown = mix(shown, base * 1.1 + 0.08, jelly * (0.24 + 0.4 * edge));
            shown += rim * smoothstep(0.58, 0.82, edge) * smoothstep(-0.3, 0.6, n.y + 0.5 * n.x) * 0.3 * color.a;
            result = tinted(finished(shown, base, n, lit, edge) + (smoothstep(0.982, 0.992, glint) * 0.55 + smoothstep(0.8, 1.05, glint) * 0.14) * gloss);
        }

        """;

    public const string Skin = Vinyl + "vec3 finished(vec3 shown, vec3 base, vec3 n, float lit, float edge) { return shown; }";

    /// <summary>Without an ink line, light alone must carve the figure: deeper shade, a dark turn at every edge, and a lamp behind.</summary>
    public const string BareSkin = Vinyl + """
        vec3 finished(vec3 shown, vec3 base, vec3 n, float lit, float edge) {
            shown *= mix(vec3(0.6, 0.5, 0.74), vec3(1.08), smoothstep(0.3, 0.95, lit));
            shown *= mix(vec3(1.0), vec3(0.4, 0.3, 0.5), smoothstep(0.5, 0.86, edge));
            return shown + (base * 0.5 + rim * 0.3) * smoothstep(0.66, 0.8, dot(n, vec3(0.86, 0.48, -0.17))) * color.a;
        }
        """;

    public const string Face = Light + """
        uniform sampler2D sheet; uniform float mood;
        void main() {
            vec4 ink = texture(sheet, vec2((uv.x + mood) / 4.0, uv.y));
            result = tinted(lighted(ink.rgb / max(ink.a, 0.004), dot(normalize(normal), lamp) * 0.5 + 0.5)) * ink.a;
        }
        """;

    public const string OutlineVertex = Corners + """
        uniform float width; uniform float setBack;
        flat out vec3 ink;
        void main() {
            ink = mix(vec3(0.13, 0.07, 0.2), cornerColor.rgb * vec3(0.34, 0.24, 0.36), 0.6);
            gl_Position = framed(cornerPosition + vec3(cornerNormal.xy / max(length(cornerNormal.xy), 1e-4) * width, -setBack));
        }
        """;

    public const string Outline = """
        #version 330 core
        flat in vec3 ink;
        out vec4 result;
        void main() { result = vec4(ink, 1.0); }
        """;
}
