in vec2 vTexture;
in vec4 vColour;
in vec4 vSecond;
flat in vec3 vLook;
in vec2 vTone;
uniform sampler2D uGlyphs;
out vec4 oColour;

// the signed distance in pixels gives the face and, further out, the outline
void main()
{
    float d = (texture(uGlyphs, vTexture).r - .5) * vLook.z + vLook.y;
    vec4 face = vColour * clamp(d + .5, 0., 1.), edge = vSecond * clamp(d + vLook.x + .5, 0., 1.);
    oColour = toned(vec4(face.rgb + edge.rgb * (1. - face.a), vLook.x > 0. ? max(face.a, edge.a) : face.a), vTone);
}
