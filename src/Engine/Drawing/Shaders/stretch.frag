in vec2 vTexture;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = vec4(texture(uPicture, vTexture).rgb, 1.0); }
