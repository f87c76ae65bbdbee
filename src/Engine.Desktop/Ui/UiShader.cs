using Engine.Ui;

namespace Engine.Desktop.Ui;

/// <summary>
/// The one program that draws premultiplied pictures and distance-field letters; see <see cref="DrawVertex"/> for what it is given.
/// </summary>
internal static class UiShader
{
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec4 placeAndUv;
        layout(location = 1) in vec4 vertexColor;
        layout(location = 2) in vec4 vertexLook;
        layout(location = 3) in vec4 vertexClip;
        uniform vec2 halfCanvas;
        out vec2 place;
        out vec2 uv;
        out vec4 color;
        flat out vec4 look;
        flat out vec4 clip;

        void main()
        {
            place = placeAndUv.xy;
            uv = placeAndUv.zw;
            color = vertexColor;
            look = vertexLook;
            clip = vertexClip;
            gl_Position = vec4(place / halfCanvas, 0.0, 1.0);
        }
        """;

    public const string Fragment = """
        #version 330
        in vec2 place;
        in vec2 uv;
        in vec4 color;
        flat in vec4 look;
        flat in vec4 clip;
        uniform sampler2D picture;
        uniform sampler2D font;
        // How many of its finest mip levels the bound page was uploaded without.
        uniform float droppedLevels;
        out vec4 result;

        const float Edge = 128.0 / 255.0;
        const float LastCleanLevel = 3.0;
        // Light letters on a dark ground look thinner than they are.
        const float ExtraWeight = 0.06;

        float cover(vec2 at)
        {
            float inside = (textureLod(font, at, 0.0).r - Edge) * look.x + look.y;
            return look.z > 0.0 ? smoothstep(-look.z, look.z * 0.3, inside) : clamp(inside + 0.5 + ExtraWeight, 0.0, 1.0);
        }

        void main()
        {
            vec2 across = dFdx(uv) * 0.25;
            vec2 down = dFdy(uv) * 0.25;
            bool within = place.x >= min(clip.x, clip.z) && place.x <= max(clip.x, clip.z) && place.y >= clip.y && place.y <= clip.w;

            if (within == (clip.x > clip.z))
                discard;

            if (look.w > 0.0)
            {
                vec4 texel = textureLod(picture, uv, max(min(look.z, LastCleanLevel) - droppedLevels, 0.0));
                vec3 shade = mix(texel.rgb, look.x < 0.0 ? vec3(texel.a) : vec3(dot(texel.rgb, vec3(0.3, 0.59, 0.11)) * 0.8), abs(look.x));
                result = vec4(shade * color.rgb * look.w, texel.a * (1.0 - look.y)) * color.a;
                return;
            }

            float covered = cover(uv - across - down) + cover(uv + across - down) + cover(uv - across + down) + cover(uv + across + down);
            result = vec4(color.rgb, 1.0) * color.a * covered * 0.25;
        }
        """;
}
